// Who plays, where, and the ways out.
#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "core/GameCoreSetting.h"
#include "features/settings/options/SettingTabs.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/ServerListTable.h"
#include "login/connection/NetClientCore.h"
#include "login/flow/Account.h"
#include "platform/storage/StoredSettings.h"
#include "platform/ui/InputField.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/doors/Settings.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace option;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

namespace {

std::string ServerName() {
    const ServerListTable* row =
        GameCoreGroupLowData::GetServerListDataByTid(uint32_t(NetworkLogic::LastLoginServerID()));
    return GetLocaleFormatByTid("CommonUI_1506",
                                row ? GetLocaleByTid(row->ServerName) : std::string_view("Test Server"));
}

std::string CustomerCode() { return platform::StoredSettings::GetText(NetworkLogic::kLastGuest); }

// Nobody leaves in the middle of a fight.
bool MayLeave() {
    const bool isFighting = ports::GetMainPlayer().isInBattle;
    if (isFighting) UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("CommonSMG_0074"));
    return !isFighting;
}

void AskBefore(const char* question, platform::Callback<void()> leave) {
    UIPopUp::SetPopup(GetLocaleByTid(question), PopUpBtnStyle::YESNO, {GameCoreManager::instance(), std::move(leave)});
}

void Quit() {
    GameCoreManager::instance()->GetGameCoreNative()->Logout();
    GameCoreManager::OutGame();
}

void ChangeServer() {
    UIMgr::Close<UISettingPanel>();  // which writes down what was chosen
    Networkapi::NetClientCore::instance()->Close();
    FSM_SceneState::instance()->ActionLoginState();
}

}  // namespace

std::vector<OptionLine> AccountOptions() {
    std::vector<OptionLine> lines{
        Heading("Option_0602"),
        Fact("Option_0602", [] { return std::string(NetData::GetCharInfoNickName()); }),
        Fact("CommonUI_0396", ServerName),
        Button("Option_0604", "Option_0604",
               [] {
                   if (MayLeave()) ports::LogOutToCharacters({});
               }),
        Button("Option_0605", "Option_0605",
               [] {
                   if (MayLeave()) AskBefore("CommonUI_1505", ChangeServer);
               }),
        Fact("CommonUI_2071", CustomerCode),
        Button("CommonUI_2071", "CommonUI_1879",
               [] {
                   ui::WriteClipboard(CustomerCode());
                   UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleByTid("CommonUI_2074"));
               })
            .Part(),
        Button("CommonUI_2065", "CommonUI_2065",
               [] { GameCoreManager::instance()->GetGameCoreNative()->AccountDelete(); }),
        Heading("Option_0614"),
        Fact("Option_0614", [] { return GetLocaleFormatByTid("Option_0615", GameCoreGroupAuth::Version); }),
        Button("Option_0616", "Option_0616", [] { AskBefore("Option_0617", Quit); }),
    };
    if (GameCoreSetting::instance()->CountryType == eCountryType::Tw)
        lines.insert(lines.end() - 1,
                     Button("CommonUI_0829", "CommonUI_0829", [] { UIMgr::OpenPanel<UILanguageSettingPopup>(); }));
    return lines;
}
