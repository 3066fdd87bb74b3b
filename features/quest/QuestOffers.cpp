// When quests offer themselves, and tutorials begin and go on.
#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Config.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "startup/reconnect/Events.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Quest.h"
#include "ui/panel/PopupQueue.h"
#include "ui/tutorial/TutorialMgr.h"
#include "world/HudPorts.h"

namespace {

// A talk and the tutorial that follows it. A lost line breaks them off; then they begin again.
struct Lesson {
    uint64_t pupil = 0;
    uint32_t quest = 0, pages = 0;
    eQuestDialogOpenType type{};
};
Lesson lesson;

void Teach(uint32_t quest, uint32_t pages, eQuestDialogOpenType type) {
    lesson = {NetData::GetCharInfoCuid(), quest, pages, type};
    UIMgr::Open_AddPopupPanelReady<UIQuestDialog>(quest, pages, type);
}

std::string GreetedKey(uint64_t cuid) { return platform::Format("FirstTutorialInfo_{0}", cuid); }

// Somebody greets each new character until that was heard to its end.
void Greet() {
    if (int64_t(NetData::GetPlayerLevel()) < GameCoreGroupLowData::GetConfigValue1_Tid(config::FirstTalkBelowLevel) &&
        !platform::StoredSettings::GetInt(GreetedKey(NetData::GetCharInfoCuid())))
        Teach(0, 0, eQuestDialogOpenType::TalkFirstConnect);
}

class QuestOffers : public Immortal<QuestOffers> {
    void Listen() override {
        EventListner::RegisterListner(events::LevelUp, {this, UIQuestHelper::OnOpenQuestAcceptInfo});
        EventListner::RegisterListner(events::TutorialEnded, {this, EndLesson});
        EventListner::RegisterListner(events::ReConnectionSuccess, {this, RepeatLesson});
    }
    static void EndLesson() {
        if (const uint64_t cuid = NetData::GetCharInfoCuid()) {  // nobody is there when a lost line ended it
            platform::StoredSettings::SetInt(GreetedKey(cuid), 1);
            lesson = {};
        }
        UIQuestHelper::OnOpenQuestAcceptInfo();
    }
    static void RepeatLesson(int32_t) {
        if (lesson.pupil == NetData::GetCharInfoCuid()) Teach(lesson.quest, lesson.pages, lesson.type);
    }
};

const platform::Bind binds[] = {{ports::OpenDueQuest,
                                 [] {
                                     QuestOffers::instance();
                                     UIQuestHelper::OnOpenQuestAcceptInfo();
                                 }},
                                {ports::ResumeTutorial,
                                 [] {
                                     TutorialMgr::instance()->OnStageLoaded();
                                     lesson = {};  // whoever left it for elsewhere doesn't want it
                                     Greet();
                                 }},
                                {ports::OpenQuestDialogThenTutorial, [](uint32_t questTid, uint32_t pages) {
                                     Teach(questTid, pages, eQuestDialogOpenType::TalkNextTutorialStart);
                                 }}};

}  // namespace
