/*
 * Drives the loading screen: a picture with a tip, and a gauge for the progress. Pictures come
 * from a list of picture and tip pairs, filled from one loading group of the table. FindStageID
 * follows the character's last stage and swaps the list when the stage belongs to another group;
 * otherwise it picks another entry of the list at hand. OnFrame does the same by timer when
 * isShowTimetermTexture is set. Each change of entry ends in Show, which records the index that
 * the next random pick avoids.
 */
#include "ui/framework/loading/UILoadingPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "core/GameCoreSetting.h"
#include "core/ListExtension.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Sound.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/LoadingTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "rules/texts/ContentsTexts.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/scenes/Ports.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/theme/Looks.h"

static PanelFactory<UILoadingPanel> factory;

void UILoadingPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;

    img_Tip.SetSprite("loading");
    shade.SetAnchors({0, 0}, {1, 0});
    shade.SetPivot({0.5f, 0});
    shade.SetSizeDelta({0, 210});
    shade.SetLook(ui::look::kFadeUp);
    // Lays a strip across the parent's full width, measured up from its bottom edge. The anchors
    // stretch it, so the size delta of -2 * inset takes the inset off both sides: with 160, a
    // parent 1280 wide leaves 960.
    auto line = [](ui::Node& node, float fromBottom, float height, float inset) {
        node.SetAnchors({0, 0}, {1, 0});
        node.SetPivot({0.5f, 0});
        node.SetPosition({0, fromBottom});
        node.SetSizeDelta({-2 * inset, height});
    };
    line(Text_Tip, 92, 56, 160);
    Text_Tip.SetLook(ui::look::kMessage);
    line(GaugeGroup, 40, 40, 160);
    line(progressBar, 0, 8, 0);
    progressBar.SetLook(ui::look::kThinGauge);
    rectSpark.SetAnchors({0, 0.5f});
    rectSpark.SetSizeDelta({56, 24});
    rectSpark.SetLook(ui::look::kSpark);
    line(progressText, 12, 26, 0);
    progressText.SetLook(ui::look::kMutedCentre);
    line(txtVersion, 8, 20, 20);
    txtVersion.SetLook(ui::look::kMuted);
    MinimizeButton.SetAnchors({1, 1});
    MinimizeButton.SetPivot({1, 1});
    MinimizeButton.SetPosition({-20, -20});
    MinimizeButton.SetSizeDelta({46, 46});
    MinimizeButton.SetLook(ui::look::kRoundButton);

    const GameCoreSetting& setting = *GameCoreSetting::instance();
    txtVersion.Set(platform::Format("GameVersion {0}({1})({2})", GameCoreGroupAuth::Version, setting.BuildVersion,
                                    setting.MaketType == eMaketType::playstore ? "G" : "O"));
    MinimizeButton.SetActive(false);
    MinimizeButton.OnClick([] { GameCoreManager::instance()->GetGameCoreNative()->PipModeAceitve(); });
    LoadScene(0);
    // With isShowTimetermTexture set, the pictures are left to the timer in OnFrame.
    if (!isShowTimetermTexture) FindStageID();
}

void UILoadingPanel::OnFrame() {
    // A ShuffleTimeCount of 0 turns the timer off.
    if (!isShowTimetermTexture || ShuffleTimeCount == 0) return;
    DeltaTIme += platform::Clock::Delta();
    if (DeltaTIme < ShuffleTimeCount) return;
    // Restarted even in PvP contents, where the picture stays, so the next check comes a whole
    // interval later.
    DeltaTIme = 0;
    if (!ports::PvpContentsType()) SetLoadTextureOrder();
}

// An empty _str keeps the tip that is shown. A progress of exactly 0 hides the gauge, so callers
// that want an empty gauge use ShowProgress.
void UILoadingPanel::LoadScene(float _progress, std::string_view _str) {
    if (!_str.empty()) Text_Tip.Set(_str);
    GaugeGroup.SetActive(_progress != 0);
    progressBar.Set(_progress);
    // Text and spark read the share back from the bar instead of using _progress, so they agree
    // with what the bar shows.
    progressText.Set(platform::Format("{0:P0}", double(progressBar.Share())));
    rectSpark.SetAnchors({progressBar.Share(), 0.5f});
    // The spark is hidden below 5% and at the full end.
    rectSpark.SetActive(_progress >= 0.05f && _progress < 1);
}

void UILoadingPanel::ShowProgress() {
    LoadScene(0);
    // Must follow LoadScene, which has just hidden the group because the progress is 0.
    GaugeGroup.SetActive(true);
}

void UILoadingPanel::FindStageID() {
    if (ports::PvpContentsType()) return;
    const bool hasCharacter = NetData::GetCharInfoCuid() != 0;
    // Without a character the stage counts as 0, which leads to the default pictures.
    const uint32_t stage = hasCharacter ? NetData::GetCharInfoLastStageId() : 0;
    if (stage != PrevStageTid) {
        // Leaves PrevStageTid as it was, so a later call that does get the stage still sees a
        // change and loads its pictures.
        if (hasCharacter && stage == 0 && hasPicture) return;  // not known yet
        PrevStageTid = stage;
        SetLoadTexture(stage);
    } else {
        // Same stage as before: another entry of the same list, with the timer started afresh so
        // that it does not change again at once.
        DeltaTIme = 0;
        SetLoadTextureOrder();
    }
}

void UILoadingPanel::LoadTableLoadingInfo() {
    // Fills an empty list from group 1. A list already loaded for a stage's group is left alone.
    if (DefaultLoadingInfoList.empty()) DefaultLoadingInfoList = GetLoadingInfos(1);
}

// One entry a tip.
std::vector<UILoadingPanel::DefaultLoadingInfo> UILoadingPanel::GetLoadingInfos(uint32_t loadingGroup) {
    std::vector<DefaultLoadingInfo> infos;
    // Rows that repeat a tip within the group are dropped, so the picture of the first such row is
    // the one kept.
    for (const LoadingTable* row : GameCoreGroupLowData::GetLoadingList())
        if (row->LoadingGroup == loadingGroup &&
            std::ranges::find(infos, row->LoadingTip, &DefaultLoadingInfo::LoadingTipTid) == infos.end())
            infos.push_back({std::string(row->Loadingimg), std::string(row->LoadingTip)});
    return infos;
}

void UILoadingPanel::SetLoadTexture(uint32_t stageID) {
    const Stage_InfoTable* stage = stageID ? GameCoreGroupLowData::GetStageInfoByTid(stageID) : nullptr;
    // Group 1 stands in for a stage that has no row or whose LoadingGroup is 0.
    const uint32_t group = stage && stage->LoadingGroup ? stage->LoadingGroup : 1;
    // Without a real stage, or when the group is already loaded, the current list is kept and
    // reshuffled. PrevStageGroup stays too, since the list still belongs to it.
    if (stageID == 0 || stageID == kNoStage || group == PrevStageGroup) return DefaultResourcesTextureLoad();
    PrevStageGroup = group;
    DefaultLoadingInfoList = GetLoadingInfos(group);
    DeltaTIme = 0;
    SetLoadTextureOrder();
}

void UILoadingPanel::SetLoadTextureOrder() {
    const size_t count = DefaultLoadingInfoList.size();
    if (count == 0) return;
    size_t next = size_t(platform::Random::Range(0, int(count) - 1));
    // Indices from the last one upwards move up by one. If entry 1 was last, a draw of 0 stays 0,
    // 1 becomes 2 and 2 becomes 3. A single entry has no other to move to and is shown again.
    if (count > 1 && next >= TextureIdx) ++next;  // never the same twice in a row
    Show(next % count);
}

void UILoadingPanel::DefaultResourcesTextureLoad() {
    if (DefaultLoadingInfoList.empty()) return;
    // Shuffling changes what the indices mean; Show(0) then sets TextureIdx to match the new
    // order.
    IListExtension::Shuffle(DefaultLoadingInfoList);
    Show(0);
}

// The index must lie within the list; both callers return early when it is empty. Setting
// hasPicture lets FindStageID keep this picture while the stage is still unknown.
void UILoadingPanel::Show(size_t index) {
    TextureIdx = index;
    hasPicture = true;
    const DefaultLoadingInfo& info = DefaultLoadingInfoList[index];
    img_Tip.SetSprite(info.LoadingimgName);
    Text_Tip.Set(UILogic::ChangeColorCodeString(GameCoreGroupLowData::GetLocaleByTid(info.LoadingTipTid)));
}
