// When quests offer themselves, and tutorials begin and go on.
#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Config.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "ui/framework/actions/QuestActions.h"
#include "ui/framework/doors/Quest.h"
#include "ui/framework/panel/PopupQueue.h"
#include "ui/framework/tutorial/TutorialMgr.h"
#include "world/HudPorts.h"

namespace {

class QuestOffers : public Immortal<QuestOffers> {
    void Listen() override {
        EventListner::RegisterListner(events::LevelUp, {this, UIQuestHelper::OnOpenQuestAcceptInfo});
        EventListner::RegisterListner(events::TutorialEnded, {this, UIQuestHelper::OnOpenQuestAcceptInfo});
    }
};

// Somebody greets each new character once.
void Greet() {
    constexpr uint32_t kBelowLevel = 106;
    const std::string key = platform::Format("FirstTutorialInfo_{0}", NetData::GetCharInfoCuid());
    if (int64_t(NetData::GetPlayerLevel()) >= GameCoreGroupLowData::GetConfigValue1_Tid(kBelowLevel) ||
        platform::StoredSettings::GetInt(key))
        return;
    platform::StoredSettings::SetInt(key, 1);
    UIMgr::Open_AddPopupPanelReady<UIQuestDialog>(0u, 0u, eQuestDialogOpenType::TalkFirstConnect);
}

const platform::Bind binds[] = {{ports::OpenDueQuest,
                                 [] {
                                     QuestOffers::instance();
                                     UIQuestHelper::OnOpenQuestAcceptInfo();
                                 }},
                                {ports::ResumeTutorial,
                                 [] {
                                     TutorialMgr::instance()->OnStageLoaded();
                                     Greet();
                                 }},
                                {ports::OpenQuestDialogThenTutorial, [](uint32_t questTid, uint32_t pages) {
                                     UIMgr::Open_AddPopupPanelReady<UIQuestDialog>(
                                         questTid, pages, eQuestDialogOpenType::TalkNextTutorialStart);
                                 }}};

}  // namespace
