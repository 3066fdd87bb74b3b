/*
 * Collects name, birthday and phone number, and has an outside service confirm that they belong to
 * the player. Each field has a checked copy that is empty until its input is accepted, and the
 * confirm button depends on these copies. Confirming asks the server for a transaction and opens
 * the service's application. The panel learns of the player's return from the window's focus, then
 * asks for the result, shows it and triggers CertificationEnd. The transaction and hasLeft link
 * these steps, so the order in which they are set matters.
 */
#include "login/certify/UICertifyPanel.h"

#include <algorithm>

#include "client/model/session/Account.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "login/flow/Account.h"
#include "login/server/LoginServer.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Text.h"
#include "platform/window/Input.h"
#include "platform/window/OpenAddress.h"
#include "rules/texts/TextChecks.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUpPanel.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<UICertifyPanel> factory;

namespace {

constexpr int kShortestName = 2, kBirthday = 8, kShortestPhone = 10, kLongestPhone = 11;
// Sent along as the link for the way back. The panel itself doesn't read it, but goes by the
// focus.
constexpr const char* kReturnLink = "vosk://certified";

bool Refuse(std::string_view text) {
    UIMgr::ShowToastMessage(eToastType::Type_Error, text);
    return false;
}
bool HasBlank(std::string_view text) { return text.find(' ') != text.npos; }

// Why the service can't be opened for this person.
std::string ReasonOf(int32_t code) {
    // Code 0 is listed because an answer without an error can still lack the address to open. A
    // code that isn't listed, such as 418, gets CommonUI_1031 with the number in it.
    constexpr struct {
        int32_t code;
        const char* textKey;
    } kReasons[] = {{0, "CommonUI_1030"},      {400, "CommonUI_0775"}, {4000, "CommonUI_0775"},
                    {200005, "CommonUI_0775"}, {403, "CommonUI_0778"}, {200004, "CommonUI_0778"},
                    {404, "CommonUI_0807"},    {429, "CommonUI_0779"}, {500, "CommonUI_0779"},
                    {4001, "CommonUI_0779"}};
    const auto reason = std::ranges::find(kReasons, code, &std::remove_reference_t<decltype(kReasons[0])>::code);
    return reason != std::end(kReasons) ? std::string(GetLocaleByTid(reason->textKey))
                                        : GetLocaleFormatByTid("CommonUI_1031", code);
}

}  // namespace

UICertifyPanel::UICertifyPanel() : UIBasePanel({.form = Form::Dialog, .width = 520}) {
    CancelButton.SetRole(Role::Secondary);
    ConfirmButton.SetRole(Role::Primary);
}

void UICertifyPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    BirthInput.SetLimit(kBirthday);
    PhoneInput.SetLimit(kLongestPhone);
    const struct {
        ui::InputField& field;
        void (UICertifyPanel::*check)(bool isFinished);
    } fields[] = {{NameInput, &UICertifyPanel::CheckName},
                  {BirthInput, &UICertifyPanel::CheckBirthday},
                  {PhoneInput, &UICertifyPanel::CheckPhone}};
    for (auto& [field, check] : fields) {
        // The pointer to the check is copied into the callback, since the array is gone when
        // AwakeInit returns.
        field.OnChange([this, check = check] { (this->*check)(false); });
        field.OnEnd([this, check = check] { (this->*check)(true); });
    }
    checkBox.OnChange(ui::Sound::Toggle, [](bool isOn) {
        if (isOn) UIMgr::OpenPanel<UICertifyClausePanel>();
    });
    CancelButton.OnClick(ui::Sound::Close, [this] { Cancel(); });
    ConfirmButton.OnClick(ui::Sound::Press, [this] { Confirm(); });
}

void UICertifyPanel::LateInit(bool signsOutOnCancel) {
    isLogout = signsOutOnCancel;
    ports::CloseLoadingPanel();
}

void UICertifyPanel::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    // The panel can be closed while a request is running, and the indicator would then stay on.
    ports::ShowIndicator(false);
}

// Passing false keeps this silent: no toast is shown and no check is run, so a check that asks for
// a refresh doesn't start another one.
void UICertifyPanel::Refresh() { ConfirmButton.ExternalEvent_SetOnOff(CheckConfirmBtn_State(false)); }

// ---- the fields: what was accepted, and a reason for what isn't

void UICertifyPanel::CheckName(bool isFinished) {
    const std::string& name = NameInput.Value();
    const int length = platform::TextLength(name);
    // Cleared before anything else, so that a name accepted earlier can't stand for the text now
    // in the field.
    CurrentName.clear();
    RefreshLater();
    // While typing, one letter is merely unfinished and gets no message. When the field is left,
    // the same letter is refused with CommonUI_0792 and the number 2.
    if (!isFinished && length < kShortestName) return;
    if (HasBlank(name))
        Refuse(GetLocaleByTid("CommonUI_0808"));
    else if (name.empty())
        Refuse(GetLocaleByTid(said::EnterYourName));
    else if (length < kShortestName)
        Refuse(GetLocaleFormatByTid("CommonUI_0792", kShortestName));
    else if (UILogic::StrNameCheck(name))
        CurrentName = name;
    else
        Refuse(GetLocaleByTid("CommonUI_0793"));
}

void UICertifyPanel::CheckBirthday(bool isFinished) {
    const std::string& birthday = BirthInput.Value();
    const int length = platform::TextLength(birthday);
    CurrentBirthday.clear();
    RefreshLater();
    if (!isFinished && length < kBirthday) return;
    if (HasBlank(birthday))
        Refuse(GetLocaleByTid("CommonUI_0794"));
    else if (length != kBirthday)
        Refuse(GetLocaleFormatByTid("CommonUI_0795", kBirthday));
    else if (UILogic::StrBirthDayCheck(birthday))
        CurrentBirthday = birthday;
    else
        Refuse(GetLocaleByTid(said::EnterDateOfBirth));
}

void UICertifyPanel::CheckPhone(bool isFinished) {
    const std::string& phone = PhoneInput.Value();
    const int length = platform::TextLength(phone);
    CurrentPhoneNum.clear();
    RefreshLater();
    // Ten characters may be a whole number or one still being typed, so they are checked when the
    // field is left. Eleven are the most the field takes and are checked at once.
    if (!isFinished && length < kLongestPhone) return;
    if (HasBlank(phone))
        Refuse(GetLocaleByTid("CommonUI_0797"));
    else if (phone.empty())
        Refuse(GetLocaleByTid(said::EnterPhoneNumber));
    else if (length >= kShortestPhone && UILogic::StrPhoneNumCheck(phone))
        CurrentPhoneNum = "+82" + phone.substr(1);
    else
        Refuse(GetLocaleByTid("CommonUI_0799"));
}

// What was typed and refused is told again, with the reason.
bool UICertifyPanel::CheckConfirmBtn_State(bool isShowMessage) {
    // The accepted values are references, so the test after a check sees what that check has just
    // stored.
    const struct {
        const std::string& accepted;
        const ui::InputField& field;
        void (UICertifyPanel::*check)(bool isFinished);
        const char* missing;
    } rows[] = {{CurrentName, NameInput, &UICertifyPanel::CheckName, said::EnterYourName},
                {CurrentBirthday, BirthInput, &UICertifyPanel::CheckBirthday, said::EnterDateOfBirth},
                {CurrentPhoneNum, PhoneInput, &UICertifyPanel::CheckPhone, said::EnterPhoneNumber}};
    for (const auto& row : rows) {
        // Stops at the first field that isn't accepted, so one press tells one reason. An empty
        // field gets its own text, and a filled one goes through its check again.
        if (!row.accepted.empty()) continue;
        if (isShowMessage && row.field.IsEmpty())
            Refuse(GetLocaleByTid(row.missing));
        else if (isShowMessage)
            (this->*row.check)(true);
        if (row.accepted.empty()) return false;
    }
    return true;
}

void UICertifyPanel::OnFrame() {
    if (!platform::Input::WentUp(platform::Key::Tab)) return;
    ui::InputField* const fields[] = {&NameInput, &BirthInput, &PhoneInput};
    // From the name Tab goes to the birthday, from there to the phone number, and from there, or
    // with no field focused, to the name.
    const auto at = std::ranges::find_if(fields, &ui::InputField::IsFocused);
    (at == std::end(fields) || at + 1 == std::end(fields) ? fields[0] : at[1])->Focus();
}

// ---- the outside service

void UICertifyPanel::Confirm() {
    if (CheckConfirmBtn_State(true)) Run(NaverSign(), "NaverSign");
}

Routine UICertifyPanel::NaverSign() {
    // While this is empty OnFocus does nothing, so switching windows during the request can't ask
    // for the result of an earlier attempt.
    transaction.clear();
    StopRoutine("CheckNaverSchemeOpen");
    ports::ShowIndicator(true);
    const auto reply = co_await CertifyLogic::NaverSign({.phone = CurrentPhoneNum,
                                                         .name = CurrentName,
                                                         .birthday = CurrentBirthday,
                                                         .callbackSchemeUrl = kReturnLink,
                                                         .deviceCode = "MO",
                                                         .mobileOs = "ANDROID"});
    const auto& answer = reply.answer;
    if (answer && answer->error_code == 0 && answer->result && !answer->result->naverAppSchemeUrl.empty()) {
        transaction = answer->result->txId;
        // If the window lost its focus during the request, OnFocus ignored it, so the state is
        // read here. It is set before the address is opened, as the focus can go right after that.
        hasLeft = !platform::Input::HasFocus();  // somebody in a hurry
        constexpr double kToLeave = 3;
        After(kToLeave, "CheckNaverSchemeOpen", [this] { CheckNaverSchemeOpen(); });
        platform::OpenAddress(answer->result->naverAppSchemeUrl);
        // The indicator stays on until the result has come or CheckNaverSchemeOpen finds that the
        // player is still here.
        co_return;
    }
    ports::ShowIndicator(false);
    UIPopUp::SetPopup(answer ? ReasonOf(answer->error_code) : std::string(GetLocaleByTid(said::IdentityNotConfirmed)),
                      PopUpBtnStyle::OK);
}

// A slow browser may still come: then the way back counts all the same.
void UICertifyPanel::CheckNaverSchemeOpen() {
    // The transaction is kept, so leaving and coming back later still leads to NaverSignResult.
    if (hasLeft) return;
    ports::ShowIndicator(false);
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_0802"), PopUpBtnStyle::OK);
}

void UICertifyPanel::OnFocus(bool focused) {
    if (transaction.empty()) return;
    // Needs the former value of hasLeft, which is why it is updated last. Losing the focus sets
    // it, and the next return asks for the result; a gain with no loss before it does nothing.
    if (focused && hasLeft) {
        StopRoutine("CheckNaverSchemeOpen");  // it did open, even if the player was quick
        Run(NaverSignResult(), "NaverSign");
    }
    hasLeft = !focused;
}

Routine UICertifyPanel::NaverSignResult() {
    // Taking the transaction out empties it, so another change of focus doesn't ask for the same
    // result twice. After a failure the player has to confirm again to get a new one.
    const NaverSignResultRequest request{.device_id = platform::StoredSettings::GetText(NetworkLogic::kLastGuest),
                                         .txId = std::exchange(transaction, {})};
    ports::ShowIndicator(true);
    const auto reply = co_await CertifyLogic::NaverSignResult(request);
    ports::ShowIndicator(false);

    const auto& answer = reply.answer;
    // No answer gives 0 as well, so the test below still has to look at the answer itself.
    const int32_t code = answer ? answer->error_code : 0;
    if (code == 0 && answer && answer->result && answer->result->sign_result) {
        // Set before the event at the end, whose listeners read it: NaverConfirmPopup2 closes only
        // on this step.
        NetData::CurCertificationStep = CertificationStep::NAVER;
        UIPopUpPanel* popup = UIPopUp::SetPopup(GetLocaleByTid("CommonUI_0804"), PopUpBtnStyle::OK,
                                                {this, [this] {
                                                     Close();
                                                     FSM_SceneState::instance()->ActionLoginState();
                                                 }});
        if (popup) popup->isNotDimClickEvent = true;
    } else if (code == 710026 || code == 800024 || code == 710011) {
        UIPopUp::SetPopup(GetLocaleByTid("CommonUI_0803"), PopUpBtnStyle::OK);
    } else {
        // An answer adds its code, for example "(500)", or "(0)" if the service merely didn't
        // confirm. Without an answer the text stands alone.
        const std::string why = answer ? platform::Format("({0})", code) : std::string();
        UIPopUp::SetPopup(std::string(GetLocaleByTid(said::IdentityNotConfirmed)) + why, PopUpBtnStyle::OK);
    }
    // Reached after a failure as well, so listeners must not take it for success.
    EventListner::TriggerEvent(events::CertificationEnd);
}

void UICertifyPanel::Cancel() {
    // The callback is bound to the manager and not to this panel, which closes without waiting for
    // the logout. The login state follows whether or not the logout succeeded.
    if (isLogout)
        GameCoreManager::instance()->GetGameCoreNative()->Logout(
            {GameCoreManager::instance(), [](bool) { FSM_SceneState::instance()->ActionLoginState(); }});
    Close();
}
