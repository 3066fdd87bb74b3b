#pragma once
#include <string>

#include "ui/panel/UIBasePanel.h"
#include "ui/video/FilmView.h"

// Shows a film over the whole screen, behind what else is open. Films are fetched once and kept on this machine.
//
//     VideoPanel::DownloadVideoStaic(VideoPanel::TitleVideoUrl(), {this, [](bool isHere, const std::string& file) { ...
//     }});
class VideoPanel : public UIBasePanel {
public:
    VideoPanel() : UIBasePanel({.form = Form::Bare}) {}
    void AwakeInit() override;

    static std::string IntroVideoUrl();
    static std::string TitleVideoUrl();
    static std::string GachaVideoUrl();

    // `isHere` tells whether the film could be had; then it begins.
    using Loaded = platform::Bound<void(bool isHere)>;
    void DownloadAndPlayUrlVideo(std::string_view url, Loaded _loadCompleteCb = {});
    void DownloadAndPlayIntroVideo(Loaded callback = {}) {
        DownloadAndPlayUrlVideo(IntroVideoUrl(), std::move(callback));
    }
    void DownloadAndPlayTitleVideo(Loaded callback = {}) {
        DownloadAndPlayUrlVideo(TitleVideoUrl(), std::move(callback));
    }
    void PlayVideo(const std::string& file);
    void PlayVideo(const platform::AssetRef<platform::TextAsset>& clip) { film.Play(clip); }  // from a bundle
    bool IsPlaying() const { return film.IsPlaying(); }
    bool WasSeen() const { return film.WasSeen(); }

    void SetSkipAction(platform::Callback<void()> act) { skipAction = std::move(act); }
    void EnableSkipBtn(bool isOn) { skipBtn.SetActive(isOn); }
    void ShowSkipBtn() { EnableSkipBtn(true); }

    // Without a panel. The file's name is empty when the film can't be had.
    using Fetched = platform::Bound<void(bool isHere, const std::string& file)>;
    using Progress = platform::Bound<void(std::string_view label, float share)>;
    static platform::RoutineHandle DownloadVideoStaic(std::string_view url, Fetched endCb, Progress _DownCB = {});
    static const std::string& BasePath();

private:
    ui::FilmView film{this, "film"};
    ui::Button skipBtn{this, "skipBtn", "Startup_SkipFilm"};
    platform::Callback<void()> skipAction;
    platform::RoutineHandle download;
};
