/*
 * Builds a panel of lines, each with an input field and a button that calls one function of the
 * native platform layer. The constructor lists the lines, and CreateObject makes each one and
 * hands its action the text of the field at the moment of the click.
 */
#include "tools/gm/SDKToolPanel.h"

#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<SDKToolPanel> factory;

static GameCoreNative& Native() { return *GameCoreManager::instance()->GetGameCoreNative(); }

SDKToolPanel::SDKToolPanel() : UIBasePanel({.form = Form::Window, .width = 900}) {
    // Turns a task that has to be awaited into an action that ignores the input. The inner lambda
    // takes the task as a parameter instead of capturing it: parameters are copied into the
    // coroutine, while captures would vanish with the temporary lambda.
    const auto run = [this](auto task) {
        return [this, task](const std::string&) { Run([](auto task) -> Routine { co_await task(); }(task)); };
    };
    CreateObject("setup", "=Set up", "", run([] { return Native().PaxoSetup(); }));
    CreateObject("login", "=Sign in", "", [](const std::string&) {});
    CreateObject("terms", "=Terms", "", [](const std::string&) { Native().ShowTerms(); });
    CreateObject("maintenance", "=Maintenance notice", "", run([] { return Native().CheckMaintenance(); }));
    CreateObject("community", "=Community", "", [](const std::string&) { Native().ShowCommunity(); });
    CreateObject("inquiry", "=Support", "", [](const std::string&) { Native().PaxoShowInquiry(); });
    CreateObject("promotion", "=Web page", "-1: banner (web page), 0: banner, 1: news, 2: notices",
                 [](const std::string& input) {
                     // Input that isn't a number does nothing.
                     if (const auto type = platform::ReadNumber<int>(input)) Native().PaxoShowPromotion(*type);
                 });
    CreateObject("contents", "=Custom contents", "0: view, 1: board, 2: spot banner, 3: direct (number/key)",
                 [](const std::string& input) {
                     const auto parts = platform::Split(input, "/");
                     const auto type = platform::ReadNumber<int>(parts[0]);
                     // "3/abc" passes type 3 with the key "abc"; without a slash nothing is
                     // called.
                     if (type && parts.size() > 1) Native().PaxoShowCustomContents(*type, parts[1]);
                 });
    CreateObject("invitation", "=Invite friends", "", [](const std::string&) { Native().GetAppInvitationData(); });
    CreateObject("review", "=Review", "", [](const std::string&) { Native().ShowReview(); });
}

void SDKToolPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseBtn.OnClick(ui::Sound::Close, [this] { Close(); });
}

void SDKToolPanel::CreateObject(const char* name, const char* caption, const char* hint, Action action) {
    // Each line is allocated on its own, so the reference that its click handler keeps stays valid
    // while more lines are added.
    Field& line = *lines.emplace_back(std::make_unique<Field>(*this, name, caption, "=Run"));
    line.input.SetPlaceholder(hint);
    line.button.OnClick(ui::Sound::Press, [&line, action = std::move(action)] { action(line.input.Value()); });
}
