// Each option changes something that one sees or hears, for the character that it was chosen for.
#include "client/model/session/NetClientData.h"
#include "client/model/social/Chat.h"
#include "client/model/social/Friends.h"
#include "client/model/social/Mail.h"
#include "client/settings/DisplayData.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/http/Http.h"
#include "platform/storage/StoredSettings.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/settings/PickUp.h"
#include "practice/game/settings/SettingsPlay.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_social.h"
#include "protocol/message_world.h"
#include "startup/content/Pages.h"
#include "ui/actions/SocialActions.h"
#include "world/people/PetBase.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace practice;

namespace {

// Indexes of the window's tabs, as Open takes them.
constexpr int kBattle = 0, kControl = 1, kGame = 2, kScreen = 3, kNotices = 4;

int PetsInSight() {
    int pets = 0;
    // A unit counts as 1 when it has a pet and that pet is there, otherwise as 0.
    CharacterMgr::ForEachUnit([&](UnitBase& unit) { pets += unit.GetPet() && unit.GetPet()->IsThere(); });
    return pets;
}
int NamesInSight() { return int(UIMgr::GetUIUnitNameListParent()->Children().size()); }

}  // namespace

TEST_F(SettingsTest, HideNamesAndPets) {
    Open(kGame);
    // Names and pets must be in sight first, or their absence later would prove nothing.
    EXPECT_TRUE(practice.Until([] { return NamesInSight() > 2 && PetsInSight() > 0; }, kFrame));
    for (const char* names : {"My name", "Other players' names", "Townsfolk's names", "Other players' pets"})
        Tap([=, this]() -> ui::Node& { return Row(names).toggle; });
    EXPECT_EQ(NamesInSight(), 1) << "the own plate holds the health, too";
    EXPECT_EQ(PetsInSight(), 0);
    Tap([this]() -> ui::Node& { return Row("Townsfolk's names").toggle; });
    EXPECT_GT(NamesInSight(), 1);
}

TEST_F(SettingsTest, OpenAtOnceWhatHangsOnASlidersSwitch) {
    Open(kControl);
    // The first tap switches on and the second off, and the two rows below must follow each time
    // without the window being opened anew.
    for (const bool isOn : {true, false}) {
        Tap([this]() -> ui::Node& { return Row("Keep mana back").toggle; });
        EXPECT_EQ(Row("Buffs only").toggle.IsInteractable(), isOn);
        EXPECT_EQ(Row("Against players").toggle.IsInteractable(), isOn);
    }
}

TEST_F(SettingsTest, LeaveToTheMonstersWhatNobodyWants) {
    constexpr uint32_t kHelmet = 201001, kPotion = 220101, kRatTail = 140001;
    using Taken = std::vector<bool>;
    const auto taken = [this] {
        // The order of the answers is helmet, rat tail, potion, in each comparison below.
        return Taken{PicksUp(Mine(), kHelmet), PicksUp(Mine(), kRatTail), PicksUp(Mine(), kPotion)};
    };
    const auto press = [this](const char* option) {
        // Opening again selects the battle tab before each tap. The switches add up: what one
        // press has turned off stays off for the next.
        Open(kBattle);
        Tap([=, this]() -> ui::Node& { return Row(option).toggle; });
    };
    EXPECT_EQ(taken(), (Taken{true, true, true}));
    press("Pick up potions");
    EXPECT_EQ(taken(), (Taken{true, true, false}));
    press("Pick up materials");
    EXPECT_EQ(taken(), (Taken{true, false, false}));
    press("Pick up equipment");
    EXPECT_EQ(taken(), (Taken{false, false, false}));
}

TEST_F(SettingsTest, KeepANewPlayersBagLightEnoughToHuntAllNight) {
    constexpr uint32_t kHelmet = 201001, kPotion = 220101, kManaPotion = 221101, kRatTail = 140001, kShard = 711001;
    // The character's own limit from his stats, the same one that PicksUp measures against.
    const int32_t most = StatsOf(Mine()).at(projectvosk_enum::eActorTotalStat::TotalWeight);
    const float weight = GameCoreGroupLowData::GetItemInfoByTid(kRatTail)->ItemWeight;
    // The other stacks go, so that the weight of the bag is set by the rat tails.
    Mine().state.StackableItemInfos.clear();
    auto& load = protocol::Add(Mine().state.StackableItemInfos);
    load.Tid = kRatTail;
    const auto takesAt = [&](float share) {
        // Turns a share of the limit into a number of tails: with a limit of 1000 and a weight of
        // 2 each, 0.6 gives 300 tails that weigh 600.
        load.Cnt = uint64_t(share * float(most) / weight);
        std::vector<uint32_t> taken;
        for (const uint32_t tid : {kHelmet, kRatTail, kManaPotion, kPotion, kShard})
            if (PicksUp(Mine(), tid)) taken.push_back(tid);
        return taken;
    };
    using testing::ElementsAre;
    // A new character stops at 0.8 of the limit, or at 0.88 for what an automatic quick slot
    // drinks. At 0.6 both are far away.
    EXPECT_THAT(takesAt(0.6f), ElementsAre(kHelmet, kRatTail, kManaPotion, kPotion, kShard));
    // 0.81 is past 0.8 but short of 0.88: the potion in the quick slot is still taken, the mana
    // potion no longer.
    EXPECT_THAT(takesAt(0.81f), ElementsAre(kPotion, kShard)) << "what he drinks by himself, and what weighs nothing";
    // Past 0.88 even the potion stays; an item without weight is never held to the limit.
    EXPECT_THAT(takesAt(0.89f), ElementsAre(kShard));
}

TEST_F(SettingsTest, SoundTheAlarmWhenHalfOfTheHealthIsGone) {
    const char* kPause = "SettingPanelHPAlarmNotice";  // which an alarm begins
    // An entry left by an earlier alarm would pass for a new one.
    platform::StoredSettings::Delete(kPause);
    Open(kNotices);
    auto& options = SettingDataSet::GetSettingPanelData().noticeData;
    options.hpDangerWarningValue = 0.5f;
    options.isHPDangerWarningMute = true;
    const auto lose = [this](float share) {
        Actor& me = *ActorOf(Me());
        // The share is of full health, not of what is left: 0.4 leaves 60 percent, above the
        // warning value of 0.5, and 0.6 leaves 40, below it.
        HealthOf(me).CurHp = uint32_t(float(HealthOf(me).MaxHp) * (1 - share));
        projectvosk_messages::NotiHpMp notice;
        notice.actor_oid = int64_t(me.Id());
        notice.hp_info.Ensure() = HealthOf(me);
        // The health is changed on the server directly, so the notice that tells the client has to
        // be sent by hand.
        Me().Send(notice);
        Wait(0.5);
    };
    lose(0.4f);
    EXPECT_FALSE(platform::StoredSettings::Has(kPause));
    lose(0.6f);
    EXPECT_TRUE(platform::StoredSettings::Has(kPause));
}

// The file may come from another machine, or from before.
TEST_F(SettingsTest, DeclineFriendsAsTheServerHasItNotAsAnOldFileSays) {
    using projectvosk_enum::eGameOptionType;
    // A reference into the client's own settings, so that the loop can make them contradict the
    // server.
    auto& kept = SettingDataSet::GetSettingPanelData().gameData.friend_.autoApplyRefuse;
    for (const bool isRefused : {false, true}) {
        UILogic::OnReqSaveGameOption(eGameOptionType::eGameOptionType_NotFriendInvitation, isRefused);
        // The server must hold the new choice before the request is sent, or the old one would
        // decide.
        ASSERT_TRUE(Comes([&] { return Theirs(eGameOptionType::eGameOptionType_NotFriendInvitation) == isRefused; }));
        Wait();
        // Now the local value says the opposite. With false on the server and true here, the
        // request must be listed; with true there and false here, it must not.
        kept = !isRefused;
        projectvosk_messages::NotiFriendRequireAdd asks;
        auto& request = asks.FriendReadyDataMsg.Ensure();
        // Each pass asks in another neighbour's name, so the request listed in the first can't be
        // found in the second.
        request.Cuid = FindNeighbour(isRefused ? "Tilda" : "Rowan")->id;
        request.RelationState = projectvosk_enum::eRelationState::RelationState_BeInvited;
        request.NickName = "Somebody";
        Me().Send(asks);
        Wait();
        EXPECT_EQ(NetData::GetFriendReadyByCuid(request.Cuid) != nullptr, !isRefused);
    }
}

TEST_F(SettingsTest, BelongToOneCharacter) {
    // A copy, because the name is needed after leaving the character.
    const std::string name(NetData::GetCharInfoNickName());
    AddTwin("Otter");
    Open(kGame);
    Tap([this]() -> ui::Node& { return Row("My stats").toggle; });
    Press("exitButton");
    const auto showsStats = [] { return SettingDataSet::GetSettingPanelData().gameData.character.showCharStat; };
    // The twin comes first and must still show the stats that the first character has just hidden;
    // then the first must find them hidden.
    for (const auto& [who, shows] : {std::pair{std::string("Otter"), true}, {name, false}}) {
        GoBack();
        Choose(who);
        Press("loginButton");
        Await("menuListBtn");
        EXPECT_EQ(showsStats(), shows) << who;
    }
}

TEST_F(SettingsTest, TakeTheScreenBackWhenNobodyAnswers) {
    Open(kScreen);
    Tap([this]() -> ui::Node& { return Row("Full screen").toggle; });
    EXPECT_TRUE(NetClientData::g_DisplayData.FullMode);
    // The question is left unanswered on purpose: the old screen has to return by itself when its
    // time is up.
    Await("twoBtnYesComp");
    Look("settings-full-screen");
    EXPECT_TRUE(practice.Until([] { return !NetClientData::g_DisplayData.FullMode; }, kFrame));
    Wait(0.5);
    // The row must follow the screen back, too, not only the display data.
    EXPECT_FALSE(Row("Full screen").toggle.IsOn());
}

TEST_F(SettingsTest, SendAGiftForACode) {
    const std::string information = "{\"character\":" + std::to_string(NetData::GetCharInfoCuid()) + "}";
    // The second pass sends the same code again and must still find one letter, not two.
    for (int again : {1, 2}) {
        platform::HttpCall page = platform::Http::Get(AddressOfPage("/pages/coupon", information) + "&code=WELCOME");
        ASSERT_TRUE(practice.Until([&] { return page.IsDone(); }, kFrame));
        // The page only hands the code in; a tick of the server sends the mail afterwards, so a
        // finished call isn't enough.
        Wait(3);
        const auto letters = NetData::GetAccountMailInfos();
        EXPECT_EQ(std::ranges::count(letters, 2060001u, [](const auto& letter) { return uint32_t(letter->MailId); }), 1)
            << again;
    }
}

TEST_F(SettingsTest, TrembleAsSoonAsItIsWanted) {
    const auto isAside = [] { return UIMgr::GetUICanvas()->Position().x != 0; };
    Open(kNotices);
    // Pressed directly, since Tap waits half a second afterwards and the shaking could be over by
    // then.
    ui::test::Press(Row("Vibration").toggle);
    // Looks in small steps, because the canvas is aside only for a moment.
    EXPECT_TRUE(practice.Until(isAside, 0.01));
    Wait(1);
    EXPECT_FALSE(isAside());
}

TEST_F(SettingsTest, NameThePlayerInNewsUnlessHeMinds) {
    constexpr uint32_t kCastellan = 1014, kRareSword = 101003;
    const std::string name(NetData::GetCharInfoNickName());
    // Counts the chat lines that contain the name anywhere in their text.
    const auto timesTold = [](std::string_view who) {
        return std::ranges::count_if(NetData::GetChatInfos(false), [&](const NetData::ChatData& line) {
            return std::string_view(line->Msg).find(who) != std::string_view::npos;
        });
    };
    // A neighbour's news may have its turn first.
    TellOfFind(Me(), kCastellan, kRareSword, 1);
    EXPECT_TRUE(practice.Until([&] { return timesTold(name) > 0; }, kFrame));
    Open(kGame);
    Tap([this]() -> ui::Node& { return Row("Hide my name in messages").toggle; });
    // The first news stays in the chat, so the name may not vanish; its count just mustn't grow.
    const auto before = timesTold(name);
    TellOfFind(Me(), kCastellan, kRareSword, 1);
    // The second news must have arrived under the substitute name before the count is compared, or
    // the comparison would hold merely because nothing had come yet.
    EXPECT_TRUE(practice.Until([&] { return timesTold("Somebody") > 0; }, kFrame));
    EXPECT_EQ(timesTold(name), before);
}

TEST_F(SettingsTest, ShowWhatThePublisherMaySend) {
    Open(kNotices);
    for (const bool isOn : {true, false}) {
        // One tap turns it on, the next off; the client's flag and the row must both agree after
        // each.
        Tap([this]() -> ui::Node& { return Row("Notices at night").toggle; });
        Look(isOn ? "settings-push" : "settings-no-push");
        EXPECT_EQ(NetClientData::PushNightActive, isOn);
        EXPECT_FALSE(NetClientData::PushActive) << "the other stays as it is";
        EXPECT_EQ(Row("Notices at night").toggle.IsOn(), isOn);
    }
}
