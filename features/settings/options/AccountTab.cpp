// Who plays, where, and the ways out.
#include <nlohmann/json.hpp>

#include "client/model/character/CharInfo.h"
#include "client/model/session/Account.h"
#include "client/requests/Lobby.h"
#include "client/requests/Ports.h"
#include "core/GameCoreSetting.h"
#include "features/settings/options/SettingTabs.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/ServerListTable.h"
#include "login/flow/Account.h"
#include "platform/scene/Quitting.h"
#include "platform/storage/StoredSettings.h"
#include "platform/ui/InputField.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/content/Pages.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/platform/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/doors/Settings.h"
#include "ui/message/LastWord.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace option;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

namespace {

std::string ServerName() {
    // No row for the last server is not an error here: a fixed name takes its place. That name is
    // wrapped as a string_view to give both branches one type.
    const ServerListTable* row =
        GameCoreGroupLowData::GetServerListDataByTid(uint32_t(NetworkLogic::LastLoginServerID()));
    return GetLocaleFormatByTid("CommonUI_1506",
                                row ? GetLocaleByTid(row->ServerName) : std::string_view("Test Server"));
}

// Read from the stored settings on each call. The row that shows the code and the button that
// copies it both come here, so they give the same text.
std::string CustomerCode() { return platform::StoredSettings::GetText(NetworkLogic::kLastGuest); }

// Nobody leaves in the middle of a fight.
bool MayLeave() {
    // Shows the refusal itself, so a caller needs just the answer and does nothing more on false.
    const bool isFighting = ports::GetMainPlayer().isInBattle;
    if (isFighting) UIMgr::Refuse(said::NoLeavingInBattle);
    return !isFighting;
}

void AskBefore(const char* question, platform::Callback<void()> leave) {
    // The callback is given the GameCoreManager as its owner, since these free functions have no
    // panel at hand.
    UIPopUp::SetPopup(GetLocaleByTid(question), PopUpBtnStyle::YESNO, {GameCoreManager::instance(), std::move(leave)});
}

void Quit() {
    ui::PlaySound(ui::Sound::Press);
    GameCoreManager::OutGame();
}

// Dereferences both pointers without a test, so the manager and its GameCoreNative must exist
// before a row that uses this is pressed.
GameCoreNative& Native() { return *GameCoreManager::instance()->GetGameCoreNative(); }

std::string Certification() {
    // The two steps named 24 share one text, and WHITE is shown as it is, not looked up. Whatever
    // else the step may be falls to the default text.
    switch (NetData::CurCertificationStep) {
        case CertificationStep::WHITE:
            return "WHITE";
        case CertificationStep::BEFORE24:
        case CertificationStep::AFTER24:
            return std::string(GetLocaleByTid("CommonUI_0820"));
        default:
            return std::string(GetLocaleByTid("CommonUI_0816"));
    }
}

// Whoever has unlinked it is asked for it again at the next start.
platform::Routine Unlink() {
    // If the request fails, the routine ends here: no popup, no logout, and the program goes on.
    if (!co_await MClient::ReqNaverAuthClear()) co_return;
    // Quits whatever result the logout reports, as the bool is ignored. It does not run yet: first
    // the player confirms the popup below, and then AskBeforeTheEnd receives it.
    const auto leave = [] { Native().Logout({GameCoreManager::instance(), [](bool) { platform::QuitAtOnce(); }}); };
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1507"), PopUpBtnStyle::OK,
                      {GameCoreManager::instance(), [=] { AskBeforeTheEnd(leave); }});
}

// A code that is typed there finds this character.
void ShowCoupons() {
    constexpr uint32_t kMail = 2060001, kMailType = 2;
    // The ordered kind of json keeps the keys as written here, where the plain kind would sort
    // them by name.
    const nlohmann::ordered_json information{{"uid", NetData::GetCharInfoAuid()},
                                             {"character", NetData::GetCharInfoCuid()},
                                             {"server", uint32_t(NetworkLogic::LastLoginServerID())},
                                             {"mail_id", kMail},
                                             {"mailType", kMailType}};
    Native().SetPromotionInfo(information.dump());
    Native().PaxoShowCustomContents(0, "300241");
}

OptionLine Link(const char* caption, uint32_t address) {
    // The address is looked up when the button is pressed, not when the list is built. The lambda
    // keeps just the number of the config entry.
    return Button(caption, "CommonUI_0152",
                  [=] { ShowPage(GameCoreGroupLowData::GetConfigValue3ByCountryType(address)); });
}

// UISettingPanel saves on closing only while it is shown, so it is closed before the login state
// takes over.
void ChangeServer() {
    UIMgr::Close<UISettingPanel>();  // which writes down what was chosen
    FSM_SceneState::instance()->ActionLoginState();
}

}  // namespace

// Facts are passed as functions, so their text can be read again whenever a row is shown. The
// branches on IsCertifiedByNaver and on the country are settled while the list is built, and take
// effect anew when the panel refreshes and calls this again.
std::vector<OptionLine> AccountOptions() {
    std::vector<OptionLine> lines{
        Heading("Option_0602"),
        Fact("CommonUI_0249", [] { return std::string(NetData::GetCharInfoNickName()); }),
        Fact("CommonUI_0396", ServerName),
        Button("Option_0604", "CommonUI_0022",
               [] {
                   // Goes straight to the characters once no fight stands in the way, while the
                   // change of server below also asks first.
                   if (MayLeave()) ports::LogOutToCharacters({});
               }),
        Button("Option_0605", "CommonUI_0022",
               [] {
                   if (MayLeave()) AskBefore("CommonUI_1505", ChangeServer);
               }),
        Heading("Option_0601"),
        ports::IsCertifiedByNaver()
            ? Fact("CommonUI_0819", Certification, "CommonUI_0840",
                   [] { AskBefore("CommonUI_0841", [] { platform::Routines::Start(Unlink()); }); })
            : Fact("CommonUI_0819", Certification),
        Fact("CommonUI_2071", CustomerCode, "CommonUI_1879",
             [] {
                 // Fetches the code again instead of taking it from the row, so what is copied
                 // does not depend on how the row formats it.
                 ui::WriteClipboard(CustomerCode());
                 UIMgr::Say("CommonUI_2074");
             }),
        Button("Option_0606", "Option_EnterCoupon", ShowCoupons),
        Button("CommonUI_2065", "CommonUI_0032", [] { Native().AccountDelete(); }),
        Heading("Option_0607"),
        Button("Option_0608", "CommonUI_0152", [] { Native().PaxoShowPromotion(2); }),
        Link("Option_0609", config::CommunityAddress),
        Button("Option_0610", "CommonUI_0152", [] { Native().PaxoShowInquiry(); }),
        Link("Option_0611", config::RulesAddress),
        Link("Option_0612", config::TermsOfServiceAddress),
        Link("Option_0613", config::PersonalInformationAddress),
        Heading("Option_0614"),
        Fact("Option_Version", [] { return GetLocaleFormatByTid("Option_0615", GameCoreGroupAuth::Version); }),
    };
    // The choice of language is offered for this one country setting; with others the row is left
    // out altogether.
    if (GameCoreSetting::instance()->CountryType == eCountryType::Tw)
        lines.push_back(Button("CommonUI_0829", "CommonUI_0022", [] { UIMgr::OpenPanel<UILanguageSettingPopup>(); }));
    // Added after the optional row so that quitting stays last. It has an empty caption and just
    // the text on its button.
    lines.push_back(Button("", "Option_0616", [] { AskBefore("Option_0617", Quit); }));
    return lines;
}
