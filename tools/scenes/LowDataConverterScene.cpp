/*
 * Leads a developer through the conversion of the game's tables. Choose stores the edition and
 * swaps its buttons for those of the versions; a preset or the custom button then settles the
 * versions and calls UpdateStart, which starts the coroutine DownloadAuthAndJson. FromVersiont and
 * TargetVersion carry the choice from the buttons to the coroutine. Its three steps run one after
 * the other, each waiting for an Answer that Follow gives when a code of success arrives.
 */
#include "core/GameDefine.h"
#include "gamedata/loading/Converter.h"
#include "gamedata/loading/Loading.h"
#include "gamedata/lookups/Locale.h"
#include "platform/base/Log.h"
#include "platform/scene/Answer.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "platform/ui/InputField.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/scenes/Ports.h"
#include "tools/scenes/ToolScene.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"

using platform::StoredSettings;

namespace {

constexpr const char *kFromKey = "LowDataConverterSceneFromVersion", *kTargetKey = "LowDataConverterSceneTargetVersion";

// Reads the JSON tables of one version, packs them for another and sends them to the server. The developer chooses the
// edition and the versions, then reads how it went.
class LowDataConverterScene final : public platform::Component, public ui::View {
    using Code = GameCoreSetting::eGameCoreErrorCode;

    void WakeUp() override {
        GameDefine::isOnLowDataConverterScene = true;
        SetParent(UIMgr::GetUIMainFrame());
        SetLook(ui::look::kCurtain);
        // Only the custom button stores versions; the presets leave the stored ones alone. This
        // has to come before AddField, which copies the versions into the inputs.
        FromVersiont = StoredSettings::GetText(kFromKey, FromVersiont);
        TargetVersion = StoredSettings::GetText(kTargetKey, TargetVersion);

        AddButton(editions, "kor", {500, 100, 200, 100}, "KOR", [this] { Choose(eCountryType::Korea); });
        AddButton(editions, "tw", {800, 100, 200, 100}, "TW", [this] { Choose(eCountryType::Tw); });

        AddPreset("dev", 0, "개발서버(9.9.9) 바이너리 업데이트", "9.9.9", "9.9.9");
        AddPreset("qa", 150, "QA서버(9.9.8) 바이너리 업데이트", "9.9.8", "9.9.8");
        AddPreset("devToQa", 300, "개발서버(9.9.9) Json -> QA서버(9.9.8) 바이너리 업데이트", "9.9.9", "9.9.8");
        AddPreset("staging", 450, "스테이징 서버(9.9.0) 바이너리 업데이트", "9.9.0", "9.9.0");
        AddField("From", 100, FromVersiont);
        AddField("Target", 130, TargetVersion);
        // The label is empty because ShowVersions writes it below, and again whenever one of the
        // inputs changes.
        custom = AddButton(versions, "custom", {0, 180, 400, 50}, "", [this] {
            StoredSettings::SetText(kFromKey, FromVersiont);
            StoredSettings::SetText(kTargetKey, TargetVersion);
            StoredSettings::Save();
            UpdateStart();
        });
        custom->SetFontSize(14);
        ShowVersions();
        // Hidden until an edition is chosen, so that UpdateStart can't run without one.
        versions.SetActive(false);
    }
    void OnDestroy() override { GameDefine::isOnLowDataConverterScene = false; }

    static ui::Button* AddButton(ui::Group& to, const char* name, platform::Rect place, std::string_view label,
                                 platform::Callback<void()> action) {
        auto* button = to.Add<ui::Button>(name);
        button->Place(place);
        button->SetLook(ui::look::kBlue);
        button->SetWrap(true);
        button->Set(label);
        button->OnClick(ui::Sound::Press, std::move(action));
        return button;
    }
    void AddPreset(const char* name, float top, const char* label, const char* from, const char* target) {
        // Only the pointers are captured, not the text, so from and target must outlive the
        // button. The literals passed in WakeUp do.
        AddButton(versions, name, {500, top, 400, 100}, label, [this, from, target] {
            FromVersiont = from;
            TargetVersion = target;
            UpdateStart();
        });
    }
    void AddField(const char* label, float top, std::string& version) {
        auto* text = versions.Add<ui::Text>(label);
        text->Place({10, top, 80, 30});
        text->SetLook(ui::look::kCaption);
        text->Set(label);
        auto* input = versions.Add<ui::InputField>(label);
        input->Place({100, top + 1, 100, 28});
        input->SetLook(ui::look::kInput);
        input->SetFontSize(14);
        input->Set(version);
        // The handler keeps a reference to the version, so AddField may be given only strings that
        // live as long as the input, such as the members of this class. It is attached after the
        // first value is set, so that filling the input can't lead to ShowVersions while custom is
        // still null.
        input->OnChange([this, input, &version] {
            version = input->Value();
            ShowVersions();
        });
    }
    void ShowVersions() {
        custom->SetPlain(
            platform::Format("From({0}) Json -> Target({1}) 바이너리 업데이트", FromVersiont, TargetVersion));
    }

    void Choose(eCountryType edition) {
        GameCoreSetting::instance()->CountryType = edition;
        editions.SetActive(false);
        versions.SetActive(true);
    }
    void UpdateStart() {
        // Hiding the buttons first keeps a second press from starting another coroutine beside
        // this one.
        versions.SetActive(false);
        ports::InitUi();  // the edition has its own writing
        Run(DownloadAuthAndJson());
    }

    platform::Routine DownloadAuthAndJson() {
        // The version to read from is set before the first step; the target comes in only at the
        // last. With the preset devToQa this is 9.9.9, and the packing is done for 9.9.8.
        GameCoreGroupAuth::Version = FromVersiont;
        platform::Log::Info("Converter", "GameVersionValue :{}", FromVersiont);
        ports::OpenLoadingPanel();
        ports::SetShuffleTimeCount(0);
        ports::LoadScene(0, GameCoreGroupLowData::GetLocaleByTid("Bu_CommonUI_0879"));
        co_await platform::Seconds(0.1);
        GameCoreSetting::instance()->PlatformType = ePlatformType::android;
        // Follow's callback holds a copy of the Answer while the coroutine waits on the one here,
        // so this relies on both sharing one state.
        platform::Answer<bool> isStarted, isLoaded, isConverted;
        GameCoreManager::instance()->Init(Follow(isStarted), {this, AskForDownload});
        // There is no time limit, and Follow answers only on success. After a failure the
        // coroutine therefore stays at its wait and the later steps don't start, which is also why
        // the answer's value isn't looked at.
        co_await isStarted.Wait(platform::Until::kForever);
        GameCoreGroupLowData::StartLowDataLoadUpdateInGame(Follow(isLoaded));
        co_await isLoaded.Wait(platform::Until::kForever);
        GameCoreGroupLowData::LowDataConverterLoadUpdateStart(TargetVersion, false, Follow(isConverted));
        co_await isConverted.Wait(platform::Until::kForever);
        platform::Log::Info("Converter", ">>>>>>>>>>>>>>>>>>> 완료되었습니다");
        ports::LoadScene(1, "완료되었습니다");
        ShowLastPopup("완료되었습니다");
    }

    // The loading panel shows how far a step is. One that fails says why, and the program ends.
    GameCoreProgress Follow(const platform::Answer<bool>& done) {
        return {this, [this, done](Code code, float value, std::string_view text) {
                    switch (code) {
                        // Either code ends whichever step is being followed, so the same callback
                        // serves all three.
                        case Code::AllDone:
                        case Code::GameCoreLowDataDone:
                            done.Give(true);
                            break;
                        case Code::GameCoreJson_Download:
                        case Code::GameCoreJson_Load:
                        case Code::GameCoreAssetbundleDownload:
                        case Code::GameCoreLowDataLoading:
                            ports::LoadScene(value, text);
                            break;
                        // Neither shown nor answered: no second message appears, and the coroutine
                        // goes on waiting.
                        case kPlayerWasTold:
                            break;
                        default:
                            // Whatever isn't listed above counts as a failure, so a new code that
                            // only tells of progress has to be added to the cases, or it would
                            // bring up the last popup.
                            ShowFailure(code, text);
                    }
                }};
    }
    void ShowFailure(Code code, std::string_view reason) const {
        // A reason that came with the code is shown alone. Without one, version 9.9.8 and code 12
        // give "The server doesn't let version 9.9.8 in (12)." followed by CustomMsg. The version
        // named is the one read from, not the target.
        const std::string text = reason.empty()
                                     ? platform::Format("The server doesn't let version {0} in ({1}). {2}",
                                                        FromVersiont, int(code), GameCoreSetting::instance()->CustomMsg)
                                     : std::string(reason);
        platform::Log::Error("Converter", "{}", text);
        ShowLastPopup(text);
    }

    std::string FromVersiont = "9.9.9", TargetVersion = "9.9.9";
    ui::Group editions{this, "editions"}, versions{this, "versions"};
    // Null until WakeUp has made the button. ShowVersions writes through it without a check, so
    // its first call must come after that.
    ui::Button* custom = nullptr;
};

ToolScene scene{"LowDataConverterScene", ToolScene::Needs::Nothing,
                [] { platform::Object::Create("LowDataConverterScene")->Add<LowDataConverterScene>(); }};

}  // namespace
