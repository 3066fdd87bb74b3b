/*
 * Checks the key bindings by pushing raw input events and playing frames, so the frame hook, the
 * lookup and the dispatch run together. The fixture resets the shared g_ControlKeySetData, because
 * that is the object the hook works on. Events and ports are recorded as text by Heard, and each
 * Press returns what was recorded since the last Take.
 */
#include "client/settings/ControlKeySetData.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/Model.h"
#include "client/model/contents/ContentsMode.h"
#include "client/settings/KeyPorts.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"

using enum eControlKeySet;
using platform::Input;
using platform::Key;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The panels that the replaced IsKeyPanelOpen reports as open. ShowKeyPanel is only recorded and
// doesn't change this set, so a test inserts a panel itself.
std::set<eControlKeySet> open;

struct ControlKeySetDataTest : testing::Test {
    platform::TemporaryFolders folders;
    platform::TestWorld world;
    ControlKeySetData& keys = NetClientData::g_ControlKeySetData = {};
    Heard heard;

    ControlKeySetDataTest() {
        open.clear();
        Input::Reset();
        // Without the focus KeySetClickUpdate returns at once, and isPossible starts as false, so
        // both must be set before a key does anything.
        Input::Push({.kind = platform::InputEvent::Kind::Focus, .on = true});
        keys.SetIsPossibleInputKey(true);
        heard.Event(events::StartMoveForward).Event(events::StopMoveForward).Event(events::QuickSlotkEventClick_Right);
        heard.Answer(ports::IsKeyPanelOpen, [](eControlKeySet panel) { return open.contains(panel); })
            .Port<ports::ShowKeyPanel>()
            .Port<ports::PressHudButton>();
    }
    ~ControlKeySetDataTest() {
        Input::Reset();
        NetData::DestroyGameObject();
        keys = {};
    }

    // Press and release fall into separate frames, so a movement key gives its start and its stop
    // in one result.
    std::vector<std::string> Press(Key key) {
        Input::Push({.kind = platform::InputEvent::Kind::KeyDown, .key = key});
        world.Frame();
        Input::Push({.kind = platform::InputEvent::Kind::KeyUp, .key = key});
        world.Frame();
        return heard.Take();
    }
};

}  // namespace

TEST_F(ControlKeySetDataTest, DefaultKeysWorkAtOnce) {
    EXPECT_THAT(Press(Key::W),
                ElementsAre("SendKeySetDataUpdate_StartMoveForward", "SendKeySetDataUpdate_StopMoveForward"));
    EXPECT_THAT(Press(Key::P), ElementsAre("ShowKeyPanel 30 1"));
    // Alpha8 is bound to quick_right_3, the third slot, so the index is 2.
    EXPECT_THAT(Press(Key::Alpha8), ElementsAre("QuickSlotkEventClick_Right 2"));
    open.insert(panel_inven);
    EXPECT_THAT(Press(Key::Alpha8), IsEmpty());
    EXPECT_THAT(Press(Key::I), ElementsAre("ShowKeyPanel 90 0"));
}

TEST_F(ControlKeySetDataTest, APanelOpensOnlyWhereItMayButAlwaysCloses) {
    // In this mode a closed map is refused, yet an open one closes below. The attack button
    // doesn't depend on the mode, only on the chat being closed.
    NetData::gameModeType = projectvosk_enum::eContentsType::eContentsType_1vs1AI;
    EXPECT_THAT(Press(Key::M), IsEmpty());
    open.insert(panel_worldmap);
    EXPECT_THAT(Press(Key::M), ElementsAre("ShowKeyPanel 110 0"));
    EXPECT_THAT(Press(Key::F), ElementsAre("PressHudButton 120"));
    keys.isChattingPanelOpen = true;
    EXPECT_THAT(Press(Key::F), IsEmpty());
}

TEST_F(ControlKeySetDataTest, WhatIsTypedDoesNothingElse) {
    ui::Screen screen;
    ui::Screen::Main(&screen);
    ui::InputField name{&screen, "name"};
    Input::Push({.kind = platform::InputEvent::Kind::KeyDown, .key = Key::W});
    world.Frame();
    name.Focus();
    EXPECT_THAT(Press(Key::I), ElementsAre("SendKeySetDataUpdate_StartMoveForward"));
    EXPECT_THAT(Press(Key::W), ElementsAre("SendKeySetDataUpdate_StopMoveForward")) << "it was held before";
    name.Unfocus();
    EXPECT_THAT(Press(Key::I), ElementsAre("ShowKeyPanel 90 1"));
    ui::Screen::Main(nullptr);
}

TEST_F(ControlKeySetDataTest, ChosenKeysAreThereAfterARestart) {
    heard.Event(events::ControlKeyUpdate);
    keys.ClearSameKeyCode(Key::None);
    keys.ClearSameKeyCode(Key::T);
    keys.SetKeyCode(panel_character, Key::T);
    // First panel_buff (40) loses T, then panel_character (30) gets it as code 116. The call with
    // None left no trace.
    EXPECT_THAT(heard.Take(), ElementsAre("ControlKeyUpdate 40 0", "ControlKeyUpdate 30 116"));

    // A fresh object has isLoaded unset, so the next question reads the file, as after a restart.
    keys = {};
    EXPECT_EQ(keys.GetKeyCode(panel_character), Key::T);
    EXPECT_EQ(keys.GetKeyCode(panel_buff), Key::None);
    EXPECT_EQ(keys.GetKeyCode(panel_inven), Key::I);
    EXPECT_THAT(keys.GetSameKeySets(Key::T), ElementsAre(panel_character));

    // Text cut off in the middle fails to parse, so even the key chosen above falls back to its
    // default P.
    platform::WriteFile(platform::DataFolder() + "/KeySetting.json", "{\"panel_inven\": ");
    keys = {};
    EXPECT_EQ(keys.GetKeyCode(panel_character), Key::P);
}
