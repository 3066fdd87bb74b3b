/*
 * Plays the use of items from the client's entry points to the practice server and back, and
 * checks what the player then has, wears or knows. The fixture asks the client's own check first,
 * sends the request only if nothing is in the way, and notes the reply in two flags. Replies and
 * changes in the world arrive while the world plays on, so results are mostly awaited with Until
 * or Comes instead of being read at once. NetData is what the client knows and Mine() is the
 * server's character. Cool times are kept on both sides, so some tests clear both before they use
 * something again.
 */
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/character/Stats.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/model/presets/QuickSlots.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/table/Table.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/items/ItemRules.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "rules/items/Gains.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/SpendItem.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Enhancement.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using projectvosk_enum::eItemFunctionType;

namespace {

constexpr uint32_t kPotion = 220101, kLargePotion = 220102, kReturnScroll = 210201, kHelmet = 201001, kBox = 310101;

struct ItemUseTest : PlayTest, platform::Entity {
    // A fatal failure in here keeps the test body from running, so the tests can count on a
    // character that is in town and can act.
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([] { return ports::GetMainPlayer().isUsable; }));
    }

    static uint64_t Owned(uint32_t tid) { return NetData::GetStackableItemCount(tid); }

    // As a quick slot does. Answers the text of what was in the way.
    std::string Use(uint32_t tid, uint64_t count = 1) {
        // Goes into the check as 0 and then, with whatever the check left in it, into the request.
        uint64_t target = 0;
        if (const Refusal refusal = UILogic::OnTryUseStackItem(tid, target, false); refusal.IsRefused())
            return refusal.Text();
        // Reset before the request goes out, or the reply to an earlier use would end the wait for
        // this one. isUsed needs no reset, as it is read only after isAnswered is true.
        isAnswered = false;
        UILogic::UseStackItem(tid, count, target, {this, [this](const auto& reply) {
                                                       isAnswered = true;
                                                       isUsed = bool(reply);
                                                   }});
        return {};
    }
    // The order of the three matters: a use that the client refuses sends nothing, so there is no
    // reply to wait for, and isUsed counts only once the reply is there. False can therefore mean
    // a refusal by the client, no reply in time, or a refusal by the server.
    bool IsUsed(uint32_t tid, uint64_t count = 1) {
        return Use(tid, count).empty() && practice.Until([this] { return isAnswered; }) && isUsed;
    }

    // Each class has books of its own, a thousand apart.
    static uint32_t KindOfClass() {
        const uint32_t character = NetData::GetMyClassType();
        // The class is a bit, and the three masks share none: 97 is 64 + 32 + 1, 386 is 256 + 128
        // + 2, 1540 is 1024 + 512 + 4. Class 128 misses the first mask and hits the second, which
        // gives 1. Whatever hits none of them is 3.
        return character & 97 ? 0 : character & 386 ? 1 : character & 1540 ? 2 : 3;
    }

    // Belong to the latest Use(): whether its reply has come, and whether that reply was a
    // success.
    bool isAnswered = false, isUsed = false;
};

// What the menu still keeps shut isn't opened by an item either.
TEST_F(ItemUseTest, OpensNoWindowBeforeItsLevel) {
    // The order counts: the loop at the end of the test picks windows by their index here.
    const struct {
        bool (*isOpen)();
        eContentsType content;
    } windows[] = {{UIMgr::isOpenPanel<EquipEnchantPanelNew>, eContentsType::EquipEnchant},
                   {UIMgr::isOpenPanel<UIAccessoryEnchantPanel>, eContentsType::AccessoryEnchant},
                   {UIMgr::isOpenPanel<UICrestPanel>, eContentsType::Crest},
                   {UIMgr::isOpenPanel<class UIHallOfGodPanel>, eContentsType::HallOfGod}};
    for (const uint32_t level : {1, 4, 6, 9}) {
        // The level follows from the experience, so the total of the level's row is put into the
        // client's data. The server isn't involved.
        NetData::SetCharInfoExp(GameCoreGroupLowData::GetLevelByLevel(level)->TotalExp);
        for (const auto* item : gamedata::All<Item_NormalTable>()) {
            if (item->ItemUseActionType < 2) continue;
            UILogic::OpenWhereSpent(*item);
            // A window that stays shut passes; one that opened must belong to content that is open
            // on this level.
            for (const auto& [isOpen, content] : windows)
                EXPECT_TRUE(!isOpen() || GameCoreGroupLowData::GetContentsIsOpenByContentsType(content))
                    << item->TID << " on level " << level;
            // Otherwise a window left open by one item would be blamed on the next.
            UIMgr::PanelsAllClose();
        }
    }
    // The counterpart, still on level 9 from the last round above: these items do open their
    // windows. Without it, the loop above would also pass if nothing ever opened.
    for (const auto& [item, window] : {std::pair{121101, 1}, {123101, 2}, {124101, 2}, {126101, 2}}) {
        UILogic::OpenWhereSpent(*GameCoreGroupLowData::GetItemNormalByTid(uint32_t(item)));
        EXPECT_TRUE(windows[window].isOpen()) << item;
        UIMgr::PanelsAllClose();
    }
}

TEST_F(ItemUseTest, APotionHealsAndAllPotionsCoolDown) {
    Give(kLargePotion, 2);
    Mine().health.CurHp = 50;
    const uint64_t before = Owned(kPotion);
    // Asks for three on purpose. ItemUse::taken starts as the count, 3, so the potion's function
    // has to lower it to 1.
    ASSERT_TRUE(IsUsed(kPotion, 3));
    EXPECT_EQ(Owned(kPotion), before - 1) << "one heals, so one is taken";
    EXPECT_TRUE(practice.Until([&] { return Mine().health.CurHp >= 130; }));  // and what comes back by itself
    // From 50, a heal of 80 makes 130. The bound leaves less than 40 for what comes back by
    // itself, which is half of another heal.
    EXPECT_LT(Mine().health.CurHp, 170u);
    // The text is compared, not just that there is one, so that a refusal for another reason
    // doesn't pass as the cool time.
    const std::string wait(GameCoreGroupLowData::GetLocaleByTid("CommonSMG_0044"));
    EXPECT_EQ(Use(kPotion), wait);
    EXPECT_EQ(Use(kLargePotion), wait);
    practice.world.Play(0.2);
    ui::test::SavePicture(*ui::Screen::Main(), "PotionsCoolDown");
    // Each refused try sends nothing, so asking again and again is harmless. The first try that is
    // let through is a real use and ends the wait.
    EXPECT_TRUE(practice.Until([&] { return Use(kLargePotion).empty(); }));
}

TEST_F(ItemUseTest, EachPotionGivesBackWhatItSays) {
    constexpr std::string_view kGives = "Gives back ";
    constexpr uint32_t kLow = 50;
    auto& health = practice::HealthOf(*practice::ActorOf(Me()));
    // Far above any amount a potion is expected to give, so that the maximum doesn't cut off what
    // comes back.
    health.MaxHp = health.MaxMp = 100'000;
    int count = 0;
    for (const Item_InfoTable* item : gamedata::All<Item_InfoTable>()) {
        const Item_NormalTable* row = GameCoreGroupLowData::GetItemNormalByTid(item->TID);
        const std::string text(GameCoreGroupLowData::GetLocaleByTid(item->ItemDes));
        const bool isPotion = row && row->ItemFunctionType == eItemFunctionType::ItemFunctionType_UseSkill;
        // Items without a row among the normal ones, with another function, or with a text that
        // promises no amount are passed over.
        if (!isPotion || !text.starts_with(kGives)) continue;
        SCOPED_TRACE(text);
        ++count;
        // Reads the number behind the opening words and stops at the first character that isn't a
        // digit. "Gives back 60 mana." gives 60, and as it ends in "mana." the mana is watched:
        // from 50 it has to reach 110, but not 130.
        const uint32_t promised = uint32_t(std::stoi(text.substr(kGives.size())));
        const auto now = [&] { return uint32_t(text.ends_with("mana.") ? health.CurMp : health.CurHp); };
        Give(item->TID);
        health.CurHp = health.CurMp = kLow;
        // The request below goes straight to the server, past the client's check, so only the
        // server's cool times could refuse the next potion.
        Me().parts.Get<practice::ItemCoolTimes>() = {};
        MClient::OnReqUseStackableItem(item->TID, 1, 0, false);
        EXPECT_TRUE(Comes([&] { return now() >= kLow + promised; }));
        EXPECT_LT(now(), kLow + promised + 20) << "some comes back by itself";
    }
    // If the wording of the texts changed, the loop would skip them all and prove nothing.
    EXPECT_GE(count, 4);
}

TEST_F(ItemUseTest, WhatStrengthensForAWhileDoesSo) {
    constexpr uint32_t kTonic = 1230199910;
    // A reference to the server's own list, so it shows the new effect as soon as it is there.
    const auto& effects = Mine().effects;
    ASSERT_TRUE(effects.empty());
    Give(kTonic, 1);
    ASSERT_TRUE(IsUsed(kTonic));
    EXPECT_TRUE(practice.Until([&] { return effects.size() == 1; }));
}

TEST_F(ItemUseTest, WhatHarmsNeedsAnEnemy) {
    constexpr uint32_t kFrost = 1230100160;
    Give(kFrost, 1);
    const uint32_t health = Mine().health.CurHp;
    EXPECT_FALSE(IsUsed(kFrost));
    EXPECT_EQ(Owned(kFrost), 1u);
    // At least as much as before, not the same, since health comes back by itself in the meantime.
    EXPECT_GE(Mine().health.CurHp, health);
}

TEST_F(ItemUseTest, RunesAreThrownAwayTogetherOrNotAtAll) {
    constexpr uint32_t kRune = 501001;
    Give(kRune, 2);
    auto& runes = Mine().state.listRuneInfo;
    const size_t before = runes.size();
    // Relies on new runes being appended: the last two are those just given.
    const uint64_t free = runes.at(before - 2)->Gsn, worn = runes.back()->Gsn;
    // Put on only in the server's state, so that the request is sent and it is the server that has
    // to refuse it.
    protocol::Add(Mine().state.Preset->Equips).Gsn = worn;
    bool isRefused = false;
    // The free one comes first. A server that deleted one after the other would have lost it
    // before it came to the worn one, and the count below would show that.
    MClient::OnReqDeleteRune({free, worn}, {this, [&](const auto& reply) { isRefused = !reply; }});
    EXPECT_TRUE(practice.Until([&] { return isRefused; }));
    EXPECT_EQ(runes.size(), before);
}

TEST_F(ItemUseTest, ASkillBookPutsItsSkillBesideTheOthers) {
    // For kind 1 this is book 201102 and skill 20102: books lie 1000 apart from class to class,
    // skills 10000.
    const uint32_t kind = KindOfClass(), book = 200102 + 1000 * kind, skill = 10102 + 10000 * kind;
    practice::GiveExp(Me(), 2'500);  // to level 5
    Wait();
    Give(book);
    ASSERT_TRUE(IsUsed(book));
    EXPECT_TRUE(practice.Until([=] {
        constexpr uint32_t kAfterTheFirst = 3;
        const auto* slot =
            NetData::GetQuickSlotInfoBySlotIndex(NetData::eQuickSlotPosType::QuickSlotPosType_Right, kAfterTheFirst);
        return slot && slot->IDData == skill;
    }));
}

TEST_F(ItemUseTest, SkillsThatAreLearnedAtOnceLieBesideEachOther) {
    const uint32_t kind = KindOfClass(), book = 200102 + 1000 * kind, skill = 10102 + 10000 * kind;
    practice::GiveExp(Me(), 400'000);
    Wait();
    for (const uint32_t each : {book, book + 1}) Give(each);
    // In a loop of its own, so that both requests go out without waiting for a reply. The second
    // skill must find a free place though the first may not have been laid down yet, and neither
    // may push out the other.
    for (const uint32_t each : {book, book + 1}) UILogic::UseStackItem(each, 1, 0, {});
    const auto lies = [](uint32_t wanted) {
        const auto skills =
            NetData::GetQuickSlotListExceptAutoPotionSlotByType(NetData::eQuickSlotItemType::QuickSlotType_Skill);
        return std::ranges::any_of(skills, [=](const auto& slot) { return slot->IDData == wanted; });
    };
    EXPECT_TRUE(Comes([&] { return lies(skill) && lies(skill + 1); }));
}

TEST_F(ItemUseTest, ASkillBookIsReadOnceAndWorksAtOnce) {
    const uint32_t kind = KindOfClass(), book = 200104 + 1000 * kind, skill = 10104 + 10000 * kind;  // a lasting one
    // The sum of three stats, so that one check serves the books of all classes, whichever of the
    // three a book raises.
    const auto worth = [] {
        using enum projectvosk_enum::eActorTotalStat;
        int32_t sum = 0;
        for (const auto stat : {TotalMaxHealthPoint, TotalMaxManaPoint, TotalMeleeCritical})
            sum += NetData::GetCharacterStatType(stat);
        return sum;
    };
    practice::GiveExp(Me(), 12'000);  // to level 8
    ASSERT_TRUE(practice.Until([] { return NetData::GetPlayerLevel() == 8; }));
    // Lets the stats of the new level arrive first. If they came after the next line, their rise
    // would pass as the work of the book.
    practice.world.Play(1);
    const int32_t before = worth();
    // Two, so that one is left after the first is read. The refusal below is then about the known
    // skill and not about a missing book.
    Give(book, 2);
    ASSERT_TRUE(IsUsed(book));
    EXPECT_TRUE(NetData::HasSkill(skill));
    EXPECT_TRUE(practice.Until([&] { return worth() > before; }));
    EXPECT_EQ(Use(book), GameCoreGroupLowData::GetLocaleByTid("ItemSystemMsg_0005"));
    EXPECT_EQ(Mine().state.listSkillInfo.back()->SkillTid, skill) << "known also after the next login";
}

TEST_F(ItemUseTest, AQuickSlotAndTheBagDoTheSame) {
    Mine().health.CurHp = 50;
    const uint64_t before = Owned(kPotion);
    // The bag is still closed, so this presses the cell of the quick slot.
    PressCell(kPotion);
    EXPECT_TRUE(practice.Until([&] { return Owned(kPotion) == before - 1; }));
    EXPECT_TRUE(practice.Until([&] { return Mine().health.CurHp >= 130; }));

    Press("invenIcon");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<InventoryPanelNew>(); }));
    practice.world.Play(0.5);
    PressCell(kPotion);
    practice.world.Play(0.5);
    ui::test::SavePicture(*ui::Screen::Main(), "PotionInTheBag");
    // The potion from the quick slot is still cooling down. The client's check and the server
    // would each refuse the second one, so the times are cleared on both sides.
    GameCoreManager::instance()->ClearCoolTime();
    for (Player* player : practice.server->game.Players()) player->parts.Get<practice::ItemCoolTimes>() = {};
    Press("equipBtn");
    EXPECT_TRUE(practice.Until([&] { return Owned(kPotion) == before - 2; }));
}

TEST_F(ItemUseTest, AHelmetCountsWhileItIsWorn) {
    Give(kHelmet, 1);
    // The newest piece of equipment is the last in the list.
    const uint64_t helmet = NetData::GetEquipmentInfos().back()->Gsn;
    const auto slot = projectvosk_enum::eEquipSlotType::EquipSlotType_Helmet;
    const auto defence = [] {
        return NetData::GetCharacterStatType(projectvosk_enum::eActorTotalStat::TotalPhysicalDefense);
    };
    const auto worth = [=] { return std::pair(defence(), NetData::GetTotalComBatPower()); };
    // Both values have to be there before they are noted, or a zero that is filled in later would
    // look like the helmet's work.
    ASSERT_TRUE(practice.Until([&] { return worth().first && worth().second; }));
    const auto before = worth();
    // Compares the two one by one. A plain > on pairs would be content with more defence alone.
    const auto isMore = [&] { return worth().first > before.first && worth().second > before.second; };
    UILogic::OnEquipment(helmet, slot, 0);
    ASSERT_TRUE(practice.Until(isMore));
    EXPECT_TRUE(NetData::GetCurrentPresetBySlotType(slot));
    UILogic::OnUnEquipment(helmet, slot);
    EXPECT_TRUE(practice.Until([&] { return worth() == before; }));
    EXPECT_FALSE(NetData::GetCurrentPresetBySlotType(slot));
}

TEST_F(ItemUseTest, ANecklaceGivesRoomForMoreLife) {
    constexpr uint32_t kNecklace = 301001;
    constexpr auto kSlot = projectvosk_enum::eEquipSlotType::EquipSlotType_Necklace;
    constexpr auto kMostHealth = projectvosk_enum::eActorTotalStat::TotalMaxHealthPoint;
    // Taken from the server's stats and compared with the health of the player in the client's
    // world, so the change has to come all the way through.
    const auto before = uint32_t(practice::StatsOf(Mine()).at(kMostHealth));
    Give(kNecklace, 1);
    const uint64_t necklace = NetData::GetAccessoryInfos().back()->Gsn;
    UILogic::OnEquipment(necklace, kSlot, 0);
    EXPECT_TRUE(practice.Until([&] { return ports::GetMainPlayer().maxHp >= before + 20; }));
    UILogic::OnUnEquipment(necklace, kSlot);
    EXPECT_TRUE(practice.Until([&] { return ports::GetMainPlayer().maxHp == before; }));
}

TEST_F(ItemUseTest, EverybodySeesWhichWeaponIsWorn) {
    constexpr auto kSlot = projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon;
    // Reads the weapon from the actor in the world and not from the equipment list.
    const auto seen = [] { return uint32_t(CharacterMgr::m_MainPlayer->GetActorBaseInfo()->WeaponItemTid); };
    const auto* worn = NetData::GetCurrentPresetBySlotType(kSlot);
    ASSERT_TRUE(worn && seen());
    UILogic::OnUnEquipment(worn->Gsn, kSlot);
    EXPECT_TRUE(practice.Until([&] { return !seen(); }));
}

TEST_F(ItemUseTest, SpentPointsComeBackAndNoLongerCount) {
    constexpr uint32_t kStatReset = 800201;
    constexpr auto kStrength = projectvosk_enum::eActorTotalStat::TotalSTR;
    // The strength before still contains the spent points, so it must fall by exactly their
    // number.
    const int32_t spent = int32_t(Mine().Info().StrStat), before = practice::StatsOf(Mine()).at(kStrength);
    ASSERT_GT(spent, 0);
    Give(kStatReset, 1);
    // An empty text only means that nothing was in the way. The use waits for the answer to a
    // question, so isAnswered stays false until yes is pressed.
    ASSERT_EQ(Use(kStatReset), "");
    Press("twoBtnYesComp");
    EXPECT_TRUE(
        practice.Until([&] { return isAnswered && NetData::GetCharacterStatType(kStrength) == before - spent; }));
    EXPECT_EQ(NetData::GetCharInfoTotalBaseStatPoints(), 0);
}

TEST_F(ItemUseTest, WhatCannotBePaidIsNotTakenApart) {
    using enum projectvosk_enum::eEquipSlotType;
    constexpr uint32_t kGold = 2;
    Give(kHelmet, 1);
    const uint64_t helmet = NetData::GetEquipmentInfos().back()->Gsn;
    // Takes all of it on the server, so that nothing is left to pay with. The request then goes
    // straight to the server, which has to refuse it and keep the helmet.
    practice::TakeStack({*practice.server, Mine()}, kGold, practice::CountOf(Mine(), kGold));
    bool isRefused = false;
    MClient::ReqDisassembleEquip(helmet, EquipSlotType_Helmet, projectvosk_enum::eItemCategory::ItemCategory_Equip,
                                 {this, [&](const auto& reply) { isRefused = !reply; }});
    EXPECT_TRUE(practice.Until([&] { return isRefused; }));
    EXPECT_EQ(Mine().state.EquipmentInfos.back()->Gsn, helmet);
}

TEST_F(ItemUseTest, OfSeveralBoxesThePlayerSaysHowMany) {
    const uint64_t before = Owned(kPotion);
    Give(kBox, 3);
    // With several boxes this opens the window for the number instead of sending the request.
    ASSERT_EQ(Use(kBox), "");
    Await("okBtn");
    practice.world.Play(0.5);
    ui::test::SavePicture(*ui::Screen::Main(), "HowManyBoxes");
    Press("okBtn");  // all of them
    // Five potions a box: 3 boxes make 15, and the single one further down brings it to 20.
    EXPECT_TRUE(practice.Until([&] { return Owned(kPotion) == before + 15 && !Owned(kBox); }));
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIItemPaymentBoxRewardPopUp>(); }));
    practice.world.Play(0.5);
    ui::test::SavePicture(*ui::Screen::Main(), "WhatWasInThem");

    Give(kBox, 1);
    GameCoreManager::instance()->ClearCoolTime();
    ASSERT_TRUE(IsUsed(kBox)) << "a single one opens at once";
    EXPECT_EQ(Owned(kPotion), before + 20);
}

// While somebody is on the way, what the server says of the world waits. That must always end.
TEST_F(ItemUseTest, AReturnScrollNeverStrandsThePlayer) {
    // The body runs again for each fault, so it makes its own start: back in the game, with a new
    // scroll, away from the market and with no cool time on either side.
    ForEachFault({"res_UseStackableItem"}, [this] {
        ASSERT_TRUE(practice.Until([] { return ports::IsInGameActive() && ports::GetMainPlayer().isUsable; }));
        Give(kReturnScroll, 1);
        // Far from where the scroll leads, so that a player who was never moved is noticed by the
        // check after the last round.
        Mine().position.x = 80;
        GameCoreManager::instance()->ClearCoolTime();
        for (Player* player : practice.server->game.Players()) player->parts.Get<practice::ItemCoolTimes>() = {};
        Use(kReturnScroll);
        EXPECT_TRUE(practice.Until([] { return !NetClientData::isTeleport(); }));
        // The reply has to reach the caller even when something went wrong with it, or whoever
        // waits for it would wait forever.
        EXPECT_TRUE(practice.Until([this] { return isAnswered; }));
    });
    EXPECT_NEAR(Mine().position.x, 0, 4) << "about the market square";
}

}  // namespace
