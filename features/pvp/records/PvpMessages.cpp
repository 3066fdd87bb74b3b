/*
 * Lets the player set what is said after a fight, and shows taunts as notices, one at a time. In
 * the settings, values holds the accepted texts and the fields what is being typed; Checked takes
 * a text over if it passes, and Save sends all three. For the notices, Add queues a message and
 * starts ShowAll unless it is running already, and ShowAll works through the queue and then closes
 * the panel.
 */
#include "client/requests/Battles.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Letters.h"
#include "platform/text/Text.h"
#include "rules/texts/TextChecks.h"
#include "ui/kit/Patiently.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;

namespace {

PanelFactory<UIPopUPMessagePVP> settings;
PanelFactory<UIPVPHUDMessagePanel> notices;

const ui::LayoutFile noticeLayout{"UIPVPHUDMessagePanel", R"(
    size      0x0
    top       0,88    notice
)"};
const ui::LayoutFile noticeText{"UIPVPHUDMessagePanel.notice", R"(
    size      460x76  dropdown.frame
    left      16,0    icon_skull@36
    topleft   66,12   senderText~text.name 380x24
    topleft   66,40   contentText~text.value 380x24
)"};

constexpr int kLongest = 16;
// The order is win, lose, taunt, the same as in inputs, in own and in the request that Save sends;
// one index stands for the same text in all of them.
constexpr const char* kDefaults[] = {"ChatDefaultMsg_PvpWin_01", "ChatDefaultMsg_PvpLose_01",
                                     "ChatDefaultMsg_PvpMocking_02"};

}  // namespace

// ---- the settings

void UIPopUPMessagePVP::AwakeInit() {
    UIBasePanel::AwakeInit();
    btn_Cancle.OnClick(ui::Sound::Close, [this] { Close(); });
    btn_Save.OnClick(ui::Sound::Press, [this] { Save(); });
    // The toggles take effect at once and don't wait for Save, so cancelling doesn't take them
    // back.
    checkToggle_Victory.OnChange(ui::Sound::Toggle, PvPDataSet::SetPvPMessageWin);
    checkToggle_Defeat.OnChange(ui::Sound::Toggle, PvPDataSet::SetPvPMessageLose);
    for (int at = 0; at < 3; ++at) inputs[at]->OnEnd([this, at] { Checked(at); });
}

void UIPopUPMessagePVP::LateInit() {
    const auto& info = NetData::GetPvpData().info;
    const std::string_view own[] = {info.WinText, info.LoseText, info.TeaseText};
    for (int at = 0; at < 3; ++at) {
        // A text that is empty or only blanks gives way to the default for its place.
        values[at] =
            platform::Trimmed(own[at]).empty() ? std::string(GetLocaleByTid(kDefaults[at])) : std::string(own[at]);
        inputs[at]->SetSilent(values[at]);
    }
    checkToggle_Victory.SetOnSilent(PvPDataSet::isPvPMessageWin());
    checkToggle_Defeat.SetOnSilent(PvPDataSet::isPvPMessageLose());
}

std::string UIPopUPMessagePVP::Checked(int at) {
    const std::string typed = inputs[at]->Value();
    // A text that hasn't changed isn't judged again, so a default or stored one brings up no
    // message.
    if (typed == values[at]) return values[at];
    const std::string clean = UILogic::CheckInputChatMsg(typed, false);
    // Tested on what was typed, before the cleaned text, so that an empty field gets its own
    // message and isn't called forbidden.
    if (platform::Trimmed(typed).empty()) {
        UIMgr::Refuse("CommonUI_1624");
    } else if (platform::Trimmed(clean).empty() || !UILogic::IsWhitePossibleChattingMacro(clean)) {
        // Letters are counted, not bytes, and after cleaning: 16 pass, 17 don't.
        UIMgr::Refuse(said::NameNotAllowed);
    } else if (platform::LettersOf(clean).size() > kLongest) {
        UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleFormatByTid(said::MostLetters, kLongest));
        return values[at];  // to be shortened
    } else {
        values[at] = clean;
    }
    // For a refused text this puts the last accepted one back; for an accepted one it shows the
    // cleaned form.
    inputs[at]->SetSilent(values[at]);
    return values[at];
}

// What was refused last is still in its field, so nothing is lost.
void UIPopUPMessagePVP::Save() {
    for (int at = 0; at < 3; ++at) Checked(at);
    // Only a text that was too long still differs from values here. It stops the sending, and the
    // field keeps it for shortening.
    for (int at = 0; at < 3; ++at)
        if (inputs[at]->Value() != values[at]) return;
    asking.Run([this] { return Patiently(MClient::OnReqSetPvpText(values[0], values[1], values[2])); },
               [this](const auto& reply) {
                   // After a failure the popup stays open with its texts, and Save can be pressed
                   // again.
                   if (reply) Close();
               });
}

// ---- the notices

void UIPVPHUDMessagePanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    notice.SetActive(false);
}

void UIPVPHUDMessagePanel::Add(pvpHudMessage message) {
    constexpr uint32_t kTaunt = 40043;
    ui::PlaySound(kTaunt);
    messageQueue.push_back(std::move(message));
    // exchange returns the old flag, so only the first message starts the loop; later ones join
    // the queue that it is already working through.
    if (!std::exchange(isShowTime, true)) Run(ShowAll(), "ShowAll");
}

Routine UIPVPHUDMessagePanel::ShowAll() {
    constexpr double kEach = 3;
    // A message leaves the queue only after its three seconds, and then the queue is looked at
    // again. Two messages take six seconds, and one that arrives meanwhile is shown in the same
    // run.
    for (; !messageQueue.empty(); messageQueue.pop_front()) {
        const pvpHudMessage& next = messageQueue.front();
        notice.SetActive(true);
        senderText.SetPlain(GetLocaleFormatByTid("ChatDefaultMsg_PvpMocking_01", next.senderName, next.targetName));
        contentText.SetPlain(platform::Trimmed(next.text).empty()
                                 ? std::string(GetLocaleByTid("ChatDefaultMsg_PvpMocking_02"))
                                 : next.text);
        co_await platform::Seconds(kEach);
    }
    // Cleared before closing; otherwise the next Add would believe the loop still running, and its
    // message would never show.
    isShowTime = false;
    Close();
}
