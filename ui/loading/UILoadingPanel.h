#pragma once
#include <vector>

#include "platform/ui/Slider.h"
#include "ui/loading/ContestTeams.h"
#include "ui/panel/UIBasePanel.h"

struct LoadingTable;

// Covers the screen while the game starts, loads or changes the stage: how far it is, and pictures with tips of the
// place that is being entered.
class UILoadingPanel : public UIBasePanel {
public:
    UILoadingPanel() : UIBasePanel({.form = Form::Bare}) {}
    void AwakeInit() override;
    void OnFrame() override;

    void LoadScene(float _progress, std::string_view _str = {});  // 0 hides the gauge; a text takes the tip's place
    void ShowProgress();
    void FindStageID();
    void PlayIntroVideo();
    void MinimizeButtonActive(bool show) { MinimizeButton.SetActive(show); }

    // ---- for all loading panels
    static void LoadTableLoadingInfo();
    static void SetShuffleLoading(bool isShuffle = false) { isShowTimetermTexture = isShuffle; }

    int ShuffleTimeCount = 0;  // seconds between two pictures; 0 keeps the picture

private:
    struct DefaultLoadingInfo {
        std::string LoadingimgName, LoadingTipTid;
    };
    static constexpr uint32_t kNoStage = ~0u;

    static std::vector<DefaultLoadingInfo> GetLoadingInfos(uint32_t loadingGroup);
    void SetLoadTexture(uint32_t stageID);
    void SetLoadTextureOrder();          // another picture than the one that shows
    void DefaultResourcesTextureLoad();  // any of them
    void Show(size_t index);
    void ShowPicture(const std::string& name);
    void OnLaidOut() override;

    struct Texture {
        uint32_t id = 0;  // 0 when there is no such picture
        float widthToHeight = 1;
    };
    static Texture GetTexture(const std::string& name);
    Texture texture;

    ui::Picture img_Tip{this, "img_Tip"};
    ui::Picture shade{this, "shade"};
    ContestTeams contestTeams{this, "contestTeams"};
    ui::Text Text_Tip{this, "Text_Tip"};
    ui::Group GaugeGroup{this, "GaugeGroup"};
    ui::Gauge progressBar{GaugeGroup, "progressBar"};
    ui::Picture rectSpark{progressBar, "rectSpark"};
    ui::Text progressText{GaugeGroup, "progressText"};
    ui::Text txtVersion{this, "txtVersion"};
    ui::Button MinimizeButton{this, "MinimizeButton"};

    uint32_t PrevStageTid = kNoStage, PrevStageGroup = kNoStage;
    size_t TextureIdx = 0;
    double DeltaTIme = 0;
    bool hasPicture = false;

    static inline bool isShowTimetermTexture = true;
    static inline std::vector<DefaultLoadingInfo> DefaultLoadingInfoList;
};
