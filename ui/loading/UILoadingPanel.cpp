/*
 * Runs the loading screen: a gauge, and pictures with tips chosen by the stage that is entered.
 * FindStageID takes the stage from the character, SetLoadTexture turns it into a loading group and
 * its list of entries, and Show puts one of them on the screen through ShowPicture. OnFrame
 * changes the picture when its time is up. The list and the shuffle flag are static, shared by all
 * loading panels, while the previous stage, group and index belong to one panel. In a contest the
 * teams appear and the stage's pictures are left alone.
 */
#include "ui/loading/UILoadingPanel.h"

#include <algorithm>
#include <map>

#include "client/model/character/CharInfo.h"
#include "client/model/pvp/BattleState.h"
#include "core/GameCoreSetting.h"
#include "core/ListExtension.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Sound.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/LoadingTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/assets/Assets.h"
#include "platform/math/Random.h"
#include "platform/render/Renderer.h"
#include "platform/time/Clock.h"
#include "rules/texts/ContentsTexts.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/scenes/Ports.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"
#include "ui/video/VideoPanel.h"

static PanelFactory<UILoadingPanel> factory;

void UILoadingPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;

    HearLayout();
    // FindStageID shows the teams as well; this catches those that were not there yet when it ran.
    Listen(events::WaitPlayer, [this] { contestTeams.Show(); });
    // Goes past Show, so hasPicture stays false and FindStageID may still replace this picture
    // while the stage is unknown.
    ShowPicture("Loading_1");
    shade.SetAnchors({0, 0}, {1, 0});
    shade.SetPivot({0.5f, 0});
    shade.SetSizeDelta({0, 210});
    shade.SetLook(ui::look::kFadeUp);
    // A strip across the full width of its parent, measured from the bottom. The size is relative
    // to the anchors: an inset of 160 gives -320, so a parent 1280 wide leaves a strip of 960.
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
    // With the shuffle flag set, the first picture from the list waits for a call of FindStageID
    // or for OnFrame.
    if (!isShowTimetermTexture) FindStageID();
}

void UILoadingPanel::OnFrame() {
    if (!isShowTimetermTexture || ShuffleTimeCount == 0) return;
    DeltaTIme += platform::Clock::Delta();
    if (DeltaTIme < ShuffleTimeCount) return;
    // Starts again from zero, in a contest too, where the picture then stays as it is.
    DeltaTIme = 0;
    if (!ports::PvpContentsType()) SetLoadTextureOrder();
}

void UILoadingPanel::LoadScene(float _progress, std::string_view _str) {
    if (!_str.empty()) Text_Tip.Set(_str);
    GaugeGroup.SetActive(_progress != 0);
    progressBar.Set(_progress);
    progressText.Set(platform::Format("{0:P0}", double(progressBar.Share())));
    // Moves the spark to the end of the filled part by the gauge's own share, as the percentage
    // does.
    rectSpark.SetAnchors({progressBar.Share(), 0.5f});
    // From 5% on and short of full: at 0.04 and at 1 there is no spark.
    rectSpark.SetActive(_progress >= 0.05f && _progress < 1);
}

void UILoadingPanel::ShowProgress() {
    LoadScene(0);
    // LoadScene(0) has just hidden the gauge, so this must come after it to show an empty one.
    GaugeGroup.SetActive(true);
}

// Behind the progress, in place of the pictures.
void UILoadingPanel::PlayIntroVideo() {
    VideoPanel::DownloadVideoStaic(
        VideoPanel::IntroVideoUrl(),
        {this, [this](bool isHere, const std::string& file) {
             VideoPanel* panel = isHere ? UIMgr::OpenPanelUnder<VideoPanel>(UIMgr::GetUIMainFrame()) : nullptr;
             // Without the file or the panel the pictures simply stay.
             if (!panel) return;
             panel->PlayVideo(file);
             panel->ShowSkipBtn();
             img_Tip.SetActive(false);
             // The film may close after this panel is gone, hence the reference that is checked
             // before use.
             panel->AddCloseCB([self = platform::Ref<UILoadingPanel>(this)] {
                 if (self) self->img_Tip.SetActive(true);
             });
             ui::PlaySound(1);
         }});
}

void UILoadingPanel::FindStageID() {
    contestTeams.Show();
    if (ports::PvpContentsType()) return;
    const bool hasCharacter = NetData::GetCharInfoCuid() != 0;
    const uint32_t stage = hasCharacter ? NetData::GetCharInfoLastStageId() : 0;
    if (stage != PrevStageTid) {
        // PrevStageTid stays untouched here, so the next call compares again and picks up the
        // stage once it has come.
        if (hasCharacter && stage == 0 && hasPicture) return;  // not known yet
        PrevStageTid = stage;
        SetLoadTexture(stage);
    } else {
        // The same stage again: another picture of the same list, with its full time ahead of it.
        DeltaTIme = 0;
        SetLoadTextureOrder();
    }
}

void UILoadingPanel::LoadTableLoadingInfo() {
    // Group 1 is the general one. A list that is already filled, even by a stage, is kept.
    if (DefaultLoadingInfoList.empty()) DefaultLoadingInfoList = GetLoadingInfos(1);
}

// One entry a tip.
std::vector<UILoadingPanel::DefaultLoadingInfo> UILoadingPanel::GetLoadingInfos(uint32_t loadingGroup) {
    std::vector<DefaultLoadingInfo> infos;
    // The first row with a tip wins: rows (A, tip1), (B, tip1), (B, tip2) give (A, tip1) and (B,
    // tip2).
    for (const LoadingTable* row : GameCoreGroupLowData::GetLoadingList())
        if (row->LoadingGroup == loadingGroup &&
            std::ranges::find(infos, row->LoadingTip, &DefaultLoadingInfo::LoadingTipTid) == infos.end())
            infos.push_back({std::string(row->Loadingimg), std::string(row->LoadingTip)});
    return infos;
}

void UILoadingPanel::SetLoadTexture(uint32_t stageID) {
    const Stage_InfoTable* stage = stageID ? GameCoreGroupLowData::GetStageInfoByTid(stageID) : nullptr;
    // An unknown stage, or one without a group, falls back to group 1.
    const uint32_t group = stage && stage->LoadingGroup ? stage->LoadingGroup : 1;
    // No stage, or a group whose list is loaded already: any entry of the present list will do,
    // and the list isn't built anew.
    if (stageID == 0 || stageID == kNoStage || group == PrevStageGroup) return DefaultResourcesTextureLoad();
    PrevStageGroup = group;
    DefaultLoadingInfoList = GetLoadingInfos(group);
    DeltaTIme = 0;
    SetLoadTextureOrder();
}

void UILoadingPanel::SetLoadTextureOrder() {
    const size_t count = DefaultLoadingInfoList.size();
    // An empty list has nothing to draw from, and the remainder below would divide by zero.
    if (count == 0) return;
    // Draws among one fewer than there are and skips the one that shows: with 4 entries and number
    // 1 showing, draws of 0, 1 and 2 become 0, 2 and 3.
    size_t next = size_t(platform::Random::Range(0, int(count) - 1));
    if (count > 1 && next >= TextureIdx) ++next;  // never the same twice in a row
    Show(next % count);
}

void UILoadingPanel::DefaultResourcesTextureLoad() {
    if (DefaultLoadingInfoList.empty()) return;
    // Reorders the shared list itself, so indexes kept from before mean other entries; Show(0)
    // sets this panel's index anew.
    IListExtension::Shuffle(DefaultLoadingInfoList);
    Show(0);
}

UILoadingPanel::Texture UILoadingPanel::GetTexture(const std::string& name) {
    // Lives as long as the program, so a picture is uploaded once for all panels. Failures aren't
    // stored: a picture that arrives later with a bundle is found at the next try.
    static std::map<std::string, Texture> CachingTexture2D;
    if (auto known = CachingTexture2D.find(name); known != CachingTexture2D.end()) return known->second;
    platform::Renderer* renderer = platform::Renderer::Main();
    if (!renderer) return {};
    auto picture = platform::Assets::Load<platform::PictureAsset>("UI/Commons/UICommons/Images/LoadingBg/" + name);
    auto* bundles = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    if (!picture && bundles) picture = bundles->AssetBundleLoad<platform::PictureAsset>(name, "ui_textures");
    if (!picture) return {};
    const platform::Image& image = picture->image;
    return CachingTexture2D[name] = {renderer->AddTexture(image), float(image.width) / float(image.height)};
}

void UILoadingPanel::ShowPicture(const std::string& name) {
    texture = GetTexture(name);
    // With no texture of that name, the name itself goes to the sprite.
    img_Tip.SetSprite(texture.id ? std::string_view() : name);
    // The new picture may have another shape, so the cut is worked out again without waiting for a
    // layout.
    OnLaidOut();
}

// The picture fills a screen of any shape: what doesn't fit is left out at both sides.
void UILoadingPanel::OnLaidOut() {
    const ui::Vector2 size = LaidSize();
    // How much wider the screen is than the picture. A screen of 2000x1000 and a picture of 1.6
    // give 2 / 1.6 = 1.25: full width, 1 / 1.25 = 0.8 of the height, and 0.1 cut off above and
    // below. Before the first layout the height is 0, and the whole picture is taken.
    const float wider = size.y > 0 ? size.x / size.y / texture.widthToHeight : 1;
    const float width = std::min(1.f, wider), height = std::min(1.f, 1 / std::max(wider, 0.01f));
    img_Tip.SetTexture(texture.id, {(1 - width) / 2, (1 - height) / 2, width, height});
}

void UILoadingPanel::Show(size_t index) {
    TextureIdx = index;
    hasPicture = true;
    // The index must lie within the list; both callers return early on an empty one.
    const DefaultLoadingInfo& info = DefaultLoadingInfoList[index];
    ShowPicture(info.LoadingimgName);
    Text_Tip.Set(UILogic::ChangeColorCodeString(GameCoreGroupLowData::GetLocaleByTid(info.LoadingTipTid)));
}
