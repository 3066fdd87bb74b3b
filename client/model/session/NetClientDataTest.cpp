/*
 * Tests the queue of a teleport, the HUD's kind of presets for each character and the countdown
 * question about the display. The state under test is global, so the second test clears the HUD's
 * kind and drops the model at its end, and the third builds a new world and new ports for each
 * case.
 */
#include "client/model/session/NetClientData.h"

#include <gtest/gtest.h>

#include "client/Notices.h"
#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "startup/core/Popup.h"

using NetClientData::ePresetType;

TEST(NetClientData, WhatCameDuringATeleportFollowsIt) {
    platform::Entity handler;
    std::string done;
    auto hold = [&](int slot, char name) {
        NetClientData::AddTeleportReadyPacket(slot, {&handler, [&done, name] { done += name; }});
    };
    NetClientData::SetIsTeleport(true);
    hold(1, 'w');
    hold(0, 'a');
    hold(1, 'x');
    EXPECT_EQ(done, "");
    NetClientData::SetIsTeleport(false);
    // The second call shows that the queue was emptied; otherwise the letters would come twice.
    NetClientData::SetIsTeleport(false);
    // Slot 1 was used first, so its w and x both run before the a of slot 0, though a came before
    // x.
    EXPECT_EQ(done, "wxa");
}

TEST(NetClientData, EachCharactersHudChangesItsKindOfPresets) {
    platform::TemporaryFolders folders;
    gamedata::TestTables tables;
    NetData::GetCharInfo().Cuid = 1;
    EXPECT_EQ(NetClientData::GetHudPresetType(), ePresetType::PresetType_Equip);
    NetClientData::SetHudPresetType(ePresetType::PresetType_Crest);
    // Without this, the kind remembered for the first character would answer for the second.
    NetClientData::ClearHudPresetTypeInfo();
    NetData::GetCharInfo().Cuid = 2;
    EXPECT_EQ(NetClientData::GetHudPresetType(), ePresetType::PresetType_Equip);
    NetClientData::ClearHudPresetTypeInfo();
    NetData::GetCharInfo().Cuid = 1;
    EXPECT_EQ(NetClientData::GetHudPresetType(), ePresetType::PresetType_Crest);

    // Hides the contents that the stored kind belongs to, so the getter has to fall back although
    // the setting still says Crest.
    tables.Set("ContentsMenuOpen", R"([{"TID": 1, "ContentsType": 128, "ContentsMenuHide": 1}])");
    NetClientData::ClearHudPresetTypeInfo();
    EXPECT_EQ(NetClientData::GetHudPresetType(), ePresetType::PresetType_Equip) << "hidden content";
    NetClientData::ClearHudPresetTypeInfo();
    NetData::DestroyGameObject();
}

TEST(NetClientData, AChangeOfTheDisplayStaysOnlyWhenThePlayerSaysSo) {
    // Static, so that the port's lambda can reach it without a capture.
    static std::vector<PopupRequest> asked;
    const struct {
        int seconds;  // until the answer; 6 for none
        bool yes, stays;
    } cases[] = {{2, true, true}, {0, false, false}, {6, true, false}};
    for (const auto& [seconds, yes, stays] : cases) {
        platform::TestWorld world;
        Heard ports;
        ports.Port<::ports::ClosePanel>().Answer(::ports::SetPopup,
                                                 [](PopupRequest popup) { asked.push_back(std::move(popup)); });
        std::optional<bool> result;
        auto ask = [&]() -> platform::Routine { result = co_await NetClientData::KeepsDisplayChange(); };
        platform::Routines::Start(ask());
        // Each turn finds one more popup, since every second asks anew. Without an answer the
        // result comes after the fifth turn, which ends the loop before its sixth.
        for (int i = 0; i < seconds && !result; ++i) {
            EXPECT_EQ(asked.size(), size_t(i) + 1);
            // A little over a second, so that each step outlasts one wait.
            world.Play(1.04);
        }
        if (!result) {
            (yes ? asked.back().ok : asked.back().no)();
            // The waiting coroutine takes up the answer in this frame.
            world.Frame();
        }
        EXPECT_EQ(result, stays) << seconds;
        EXPECT_EQ(ports.Take().size(), seconds == 6) << "the question goes when nobody answers";
        asked.clear();
    }
}
