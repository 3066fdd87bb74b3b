#include "tools/gm/SDKToolPanel.h"

#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<SDKToolPanel> factory;

static GameCoreNative& Native() { return *GameCoreManager::instance()->GetGameCoreNative(); }

SDKToolPanel::SDKToolPanel() : UIBasePanel({.form = Form::Window, .width = 900}) {
    const auto run = [this](auto task) {
        return [this, task](const std::string&) { Run([](auto task) -> Routine { co_await task(); }(task)); };
    };
    CreateObject("setup", "=셋업", "", run([] { return Native().PaxoSetup(); }));
    CreateObject("login", "=로그인", "", [](const std::string&) {});
    CreateObject("terms", "=약관 오픈", "", [](const std::string&) { Native().ShowTerms(); });
    CreateObject("maintenance", "=공지사항(점검)오픈", "", run([] { return Native().CheckMaintenance(); }));
    CreateObject("community", "=커뮤니티 오픈", "", [](const std::string&) { Native().ShowCommunity(); });
    CreateObject("inquiry", "=고객센터 오픈", "", [](const std::string&) { Native().PaxoShowInquiry(); });
    CreateObject("promotion", "=웹뷰 오픈", "-1 : 전면배너(웹뷰), 0 : 전면배너, 1 : 새소식, 2 : 공지",
                 [](const std::string& input) {
                     if (const auto type = platform::ReadNumber<int>(input)) Native().PaxoShowPromotion(*type);
                 });
    CreateObject("contents", "=커스텀컨텐츠패널 오픈",
                 "0: 커스텀뷰, 1 : 커스텀보드, 2 : 스팟배너, 3 : 다이렉트 (번호/컨텐츠키)",
                 [](const std::string& input) {
                     const auto parts = platform::Split(input, "/");
                     const auto type = platform::ReadNumber<int>(parts[0]);
                     if (type && parts.size() > 1) Native().PaxoShowCustomContents(*type, parts[1]);
                 });
    CreateObject("invitation", "=친구초대 오픈", "", [](const std::string&) { Native().GetAppInvitationData(); });
    CreateObject("review", "=리뷰패널 오픈", "", [](const std::string&) { Native().ShowReview(); });
}

void SDKToolPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseBtn.OnClick(ui::Sound::Close, [this] { Close(); });
}

void SDKToolPanel::CreateObject(const char* name, const char* caption, const char* hint, Action action) {
    Field& line = *lines.emplace_back(std::make_unique<Field>(*this, name, caption, "=Run"));
    line.input.SetPlaceholder(hint);
    line.button.OnClick(ui::Sound::Press, [&line, action = std::move(action)] { action(line.input.Value()); });
}
