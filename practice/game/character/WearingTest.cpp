// Answers about gear, runes, a name and a class go wrong: nothing happens twice, and no window stays locked.
#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "features/character/UICharacterInfoPanel.h"
#include "features/classes/ClassNotices.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/quests/Quests.h"
#include "ui/doors/Character.h"
#include "ui/doors/Classes.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"

using namespace practice;
using enum projectvosk_enum::eEquipSlotType;

namespace {

constexpr uint32_t kSword = 101001, kNameItem = 800301;

// The helpers here serve as steps of PressWhatUntil, which may call them again and again while a
// connection is lost. They therefore have to cope with closed windows and return null when there
// is nothing to press.
class WearingTest : public PlayTest {
protected:
    void SetUp() override { ASSERT_TRUE(practice.GoToTown()); }
    template <class Panel, class... A>
    static void Open(A... arguments) {  // a new connection closes it
        // Does nothing while the panel is open or the menu is out of reach, so a step can call it
        // on every pass.
        if (!UIMgr::isOpenPanel<Panel>() && Reach("menuListBtn")) UIMgr::OpenPanel<Panel>(arguments...);
    }
    static ui::Node* RuneInBag(uint32_t tid) {  // or the way there
        Open<InventoryPanelNew>();
        if (ui::Node* cell = CellOf(tid)) return cell;
        auto bag = UIMgr::GetPanel<InventoryPanelNew>();
        // With no cell in sight it offers the second tab of the bag, provided the window is active
        // and nothing covers that tab. On a later pass the cell can then be found.
        return bag && bag->isActiveObj() && ui::test::CoverOf(bag->mainTab[1]).empty() ? &bag->mainTab[1] : nullptr;
    }
    // What is worn there, as both sides see it; all bits set while they differ.
    uint64_t Worn(projectvosk_enum::eEquipSlotType slot) {
        // The server's side: the piece in this slot of the current preset, or 0 if the slot is
        // empty.
        const auto& preset = *Mine().state.Preset;
        uint64_t theirs = 0;
        for (const auto& entry : preset.Equips)
            if (entry->PresetIndex == preset.CurrentIndex && entry->SlotType == slot && entry->Gsn) theirs = entry->Gsn;
        const auto* mine = NetData::GetCurrentPresetBySlotType(slot);
        // An empty slot on both sides gives 0. Being out of the game counts as a difference too,
        // so !Worn(slot) holds only when both sides agree that nothing is there.
        return ports::IsInGameActive() && theirs == (mine ? uint64_t(mine->Gsn) : 0) ? theirs : ~0ull;
    }
    // Rules out both special values: 0 fails the first half and all bits set fail the second,
    // while a gsn such as 77 passes.
    bool IsWorn(projectvosk_enum::eEquipSlotType slot) { return Worn(slot) && ~Worn(slot); }
};

}  // namespace

TEST_F(WearingTest, TakesOffAndPutsOnWhateverGoesWrong) {
    const uint32_t rune = Mine().state.listRuneInfo.at(0)->Tid;
    // A round takes the sword off and puts it on again, so it ends as it began and the next fault
    // finds the same start.
    ForEachFault({"res_UnEquip", "res_Equip"}, [&] {
        // The comma runs Open first and then returns the cell, which may still be null on that
        // pass.
        PressWhatUntil([] { return Open<UICharacterInfoPanel>(), CellOf(kSword); },
                       [this] { return !Worn(EquipSlotType_Weapon); });
        // Closed before the bag opens, so that the next CellOf doesn't meet the cell of the worn
        // piece in this window.
        UIMgr::Close<UICharacterInfoPanel>();
        PressWhatUntil([] { return Open<InventoryPanelNew>(), CellOf(kSword); },
                       [this] { return IsWorn(EquipSlotType_Weapon); });
        UIMgr::Close<InventoryPanelNew>();
    });
    // The other way round than with the sword, because the rune starts in the bag: first on, then
    // off.
    ForEachFault({"res_Equip", "res_UnEquip"}, [&] {
        PressWhatUntil([=] { return RuneInBag(rune); }, [this] { return IsWorn(EquipSlotType_Rune); });
        UIMgr::Close<InventoryPanelNew>();
        PressWhatUntil([=] { return Open<UICharacterInfoPanel>(CharInfoPanelShortCutType::Rune), CellOf(rune); },
                       [this] { return !Worn(EquipSlotType_Rune); });
        UIMgr::Close<UICharacterInfoPanel>();
    });
}

TEST_F(WearingTest, TwoRunesOfASetGiveTheirBonus) {
    constexpr uint32_t kRunes[] = {501001, 501002};
    for (const uint32_t tid : kRunes)
        if (!std::ranges::count(Mine().state.listRuneInfo, tid, [](const auto& rune) { return uint32_t(rune->Tid); }))
            GiveRune({*practice.server, Mine()}, tid);
    // The runes were given on the server's side, so the character is loaded anew before the client
    // looks for them.
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    for (uint32_t slot : {0u, 1u})
        PressWhatUntil([&] { return RuneInBag(kRunes[slot]); },
                       [=] {
                           // Checks the exact place within the rune slots, so the first rune can't
                           // pass for the second.
                           const auto* worn =
                               NetData::GetMatchedPresetBySlotType(NetData::GetPresetIndex(), EquipSlotType_Rune, slot);
                           return worn && worn->Gsn;
                       });
    UIMgr::Close<InventoryPanelNew>();
    UIMgr::OpenPanel<UICharacterInfoPanel>(CharInfoPanelShortCutType::Rune);
    Await("cell of the second rune", [&] { return CellOf(kRunes[1]); });
    RunePage& page = UIMgr::GetPanel<UICharacterInfoPanel>()->runes;
    const auto cell = [&](size_t slot) { return page.runeSlotList.GetItemList().at(slot); };
    practice.world.Play(1.5);  // they shone
    ui::test::SavePicture(*ui::Screen::Main(), "RuneSet");
    // Two worn runes of the set make one bonus, and both cells show their link.
    EXPECT_EQ(page.runeSetEffectRondo.Count(), 1);
    EXPECT_TRUE(cell(0)->Face().kind == "link" && cell(1)->Face().kind == "link");

    // Taking off the second rune ends the bonus, and the first cell must lose its link although
    // its rune stays on.
    PressWhatUntil([&] { return CellOf(kRunes[1]); }, [&] { return !page.runeSetEffectRondo.Count(); });
    EXPECT_EQ(cell(0)->Face().kind, "");
    practice.world.Play(1);
    ui::test::Press(*cell(1));  // nothing is there any more
    practice.world.Play(1);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIItemInfoPanel>());
}

TEST_F(WearingTest, PaysItsNewNameOnceWhateverGoesWrong) {
    GiveStack({*practice.server, Mine()}, kNameItem, 50);
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    int names = 0;
    const auto rename = [&] {
        // A new name for every round, Rowan1, then Rowan2, so the name of the round before can't
        // end this one early.
        const std::string name = "Rowan" + std::to_string(++names);
        const uint64_t items = CountOf(Mine(), kNameItem);
        PressWhatUntil(
            [&]() -> ui::Node* {
                // The order matters: a login that is waiting comes first, then the open name
                // window, where the field is filled before okButton is returned. Without either,
                // the step opens the character window and goes for nameChangeBtn.
                if (ui::Node* login = Reach("loginButton")) return login;
                if (ui::Node* field = Reach("inputField")) ui::test::Type(static_cast<ui::InputField&>(*field), name);
                if (ui::Node* ok = Reach("okButton")) return ok;
                Open<UICharacterInfoPanel>();
                return Reach("nameChangeBtn");
            },
            [&] {
                // The rename leads out of the game, so the round isn't over until the client is
                // back in and both sides hold the new name.
                return ports::IsInGameActive() && NetData::GetCharInfoNickName() == name &&
                       Mine().Info().NickName == name;
            });
        // Exactly one item is gone, however often the answer was lost, late or doubled.
        EXPECT_EQ(CountOf(Mine(), kNameItem), items - 1);
    };
    ForEachFault({"res_UseStackableItem"}, rename);
    for (const Fault fault : {Fault::Delay, Fault::Drop, Fault::Double}) {  // nobody asks for it, so nobody refuses it
        practice.server->game.faults.Misbehave("res_logout_character_select", fault);
        rename();
    }
}

TEST_F(WearingTest, BecomesItsClassWhateverGoesWrong) {
    constexpr uint32_t kOath = 3001, kElvenLord = 101;
    SetQuestProgress({*practice.server, Mine()}, kOath, {20});
    // The completion date is what the class change looks at to see whether a quest is rewarded, so
    // progress alone wouldn't do.
    for (const auto& quest : Mine().state.listQuestNormalInfo)
        if (quest->quest_tid == kOath) quest->quest_complete_dt = Accounts::Now();
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    ForEachFault({"res_CharacterClassChange"}, [&] {
        // Puts both sides back to the old class, since the round before has changed it.
        Mine().Info().CharacterTid = NetData::GetCharInfo().CharacterTid = kElvenLord;
        PressWhatUntil(
            [this]() -> ui::Node* {
                // The reward popup is closed first, then okBtn is looked for before classFixBtn,
                // so an open question is answered before the change is asked for again.
                if (UIMgr::isOpenPanel<UIClassChangeRewardPopup>()) UIMgr::Close<UIClassChangeRewardPopup>();
                for (const char* button : {"okBtn", "classFixBtn"})
                    if (ui::Node* found = Reach(button)) return found;
                // The second of two answers may have come after the class was taken back above.
                if (Mine().Info().CharacterTid == kElvenLord) NetData::GetCharInfo().CharacterTid = kElvenLord;
                Open<UIChangeClassInfoPanel_Last>(0u);
                return nullptr;
            },
            [this] {
                // Ends when the server has left the old class and the client shows the server's
                // new one.
                return ports::IsInGameActive() && Mine().Info().CharacterTid != kElvenLord &&
                       NetData::GetCharInfoCharacterTid() == Mine().Info().CharacterTid;
            });
        UIMgr::Close<UIChangeClassInfoPanel_Last>();
    });
}
