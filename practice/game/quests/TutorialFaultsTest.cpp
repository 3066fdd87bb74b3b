/*
 * Plays each listed tour while one answer of the server is spoiled, then once more with the faults
 * cleared, and demands both times that it ends and leaves the HUD free. The parameter picks the
 * kind of fault; the table picks the tour and the answers to spoil. Play starts a tour, obeys the
 * steps it shows and presses away what covers them. The tours of one fault share a world, so what
 * one of them spends or leaves open is there for the next.
 */
#include "client/model/creatures/Creatures.h"
#include "client/requests/Ports.h"
#include "platform/base/Log.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/quests/TutorialPlay.h"
#include "rules/quest/QuestRecords.h"

using namespace practice;

namespace {

// What tours ask the server for. Those that lead to somebody begin with their quest.
struct Asking {
    uint32_t group;
    // Each is spoiled in a run of its own, so a tour with four answers is played eight times for
    // one fault.
    std::vector<const char*> answers;
    // Zero for a tour that needs no quest; otherwise Play sets this quest running and hands it to
    // the tour.
    uint32_t quest = 0;
};
const Asking kAsking[] = {
    {10000, {"res_Equip"}},
    {102000, {"res_TeleportByInfoTid"}, 1005},
    {202010, {"res_SetQuickSlot"}},
    {202030, {"res_UseStackableItem"}},
    {208010, {"res_Equip"}},
    {208040, {"res_SmeltAccessory"}},
    {205040, {"res_UseStackableItem"}},
    {10600, {"res_soul_slot_open"}},
    {203010, {"/exchange/main/list"}},
    {203020, {"res_GuildGetRecommendation"}},
    {203070, {"res_GetPvpRanking"}},
    {203080, {"res_get_ranking"}},
    {204030, {"res_TowerInfinityHarvest"}},
    {210140, {"res_PartyList"}},
    {211000, {"res_battle_info", "res_search_match"}},
    {212020, {"res_Verazidedoru", "res_GetBossDeathDT"}},
    {11400, {"res_Equip"}},
    {10200, {"res_TeleportByInfoTid", "res_EnterWorld", "res_StageLoaded", "res_ShopBuy"}, 2401},
    {11200, {"res_TeleportByInfoTid", "res_EnterWorld", "res_StageLoaded"}, 2409},
    {11700, {"res_TeleportByInfoTid", "res_EnterWorld", "res_StageLoaded"}, 2406},
    {205000, {"res_QuestAccept"}, 2407},
};

// A world for each fault, as some tours can be done only once.
struct TutorialFaultsTest : TutorialPlay, testing::WithParamInterface<Fault> {
    // Presses the first of these buttons that is in reach and tells whether there was one. One
    // call presses no more than one, so the order decides when several are in reach.
    static bool PressWhatStandsInTheWay() {
        ports::StartSleepModeTimeUpdate();  // somebody is there, though no mouse moves
        for (const char* button : {"onBtnComp", "twoBtnYesComp", "openAllBtn", "SkipButton", "okBtn", "ReLoginBtn",
                                   "screenTouchBtn", "loginButton"})
            if (ui::Node* found = Reach(button)) return ui::test::Press(*found), true;
        return false;
    }
    // Does what it shows, until it ends by itself; then the back key leads to the HUD.
    void Play(const Asking& tour) {
        const auto isHere = [this] {  // a line that was cut may have led to the title
            // With no player on the server it presses one button and still yields false, so that
            // the wait goes on.
            return !practice.server->game.Players().empty() || (PressWhatStandsInTheWay(), false);
        };
        ASSERT_TRUE(practice.Until(isHere, 0.5));
        const auto isAccepted = [&] { return UIQuestHelper::GetQuestState(tour.quest) == eQuestState::Running; };
        if (tour.quest) SetQuestProgress(Me(), tour.quest, {});
        // The tour may start only after the client, too, sees the quest as running.
        ASSERT_TRUE(!tour.quest || Comes(isAccepted));
        ports::SetTutorialQuest(tour.group, tour.quest);
        Wait();
        ports::StartTutorial(tour.group);
        const TutorialStep* tried = nullptr;
        const auto isOver = [&] {
            // A step is obeyed when it is first seen. If the next look finds the same one,
            // whatever covers it is pressed and tried is emptied, so that the look after that
            // obeys it again.
            const TutorialStep* before = std::exchange(tried, Step());
            if (tried && tried != before)
                Obey(*tried);
            else if (PressWhatStandsInTheWay() || tried)
                tried = nullptr;  // once more
            return !TutorialMgr::instance()->IsActive();
        };
        ASSERT_TRUE(practice.Until(isOver, 0.5)) << "held by " << (tried ? tried->tag : "a step without a mark");
        // Free means that no panel is open and the menu button is in reach. Each look closes one
        // panel, or presses a button when none will close.
        const auto isFree = [] {
            if (UIMgr::CheckNotOepnPanel() && Reach("menuListBtn")) return true;
            if (!UIMgr::CloseLastPanel()) PressWhatStandsInTheWay();
            return false;
        };
        ASSERT_TRUE(practice.Until(isFree, 0.5));
    }
};

}  // namespace

TEST_P(TutorialFaultsTest, HoldNobodyForEver) {
    constexpr uint32_t kGold = 2, kBundle = 310301, kPotion = 220101;
    Give(kGold, 100'000);
    Give(kBundle, 9);
    Give(kPotion, 9);
    for (uint32_t tid : {302001, 200103, 201103, 202103, 203103}) Give(tid, 1);  // earrings, and a book for each class
    NetData::AddPolymorphInfo(GivePolymorph(Me(), 4001), true);
    Await("equipBtn");
    platform::Log::SetLevel(platform::LogLevel::Off);
    for (const Asking& tour : kAsking)
        for (const char* answer : tour.answers) {
            SCOPED_TRACE(std::to_string(tour.group) + " " + answer);
            // OpenAll cuts the connections itself, so it has to come before the fault is set.
            if (tour.group == 203010) OpenAll();
            // Names with a leading slash are asked of the login server, the others of the game
            // server.
            auto& faults = answer[0] == '/' ? practice.server->login.faults : practice.server->game.faults;
            faults.Misbehave(answer, GetParam());
            ASSERT_NO_FATAL_FAILURE(Play(tour));
            // A journey that goes wrong may end before the rest of it is asked for.
            if (GetParam() == Fault::Double)
                EXPECT_TRUE(practice.Until([&] { return faults.AreOver(); }, kFrame));
            else
                Wait();
            // A fault that was never met would otherwise spoil the second run.
            faults.Clear();
            ASSERT_NO_FATAL_FAILURE(Play(tour)) << "once more";
        }
    platform::Log::SetLevel(platform::LogLevel::Info);
}
INSTANTIATE_TEST_SUITE_P(EachWay, TutorialFaultsTest,
                         testing::Values(Fault::Delay, Fault::Drop, Fault::Double, Fault::Reorder, Fault::Damage,
                                         Fault::Fail, Fault::Cut));
