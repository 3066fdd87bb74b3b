/*
 * Decides what the player sees when the server refuses something. TreatServerError acts on a few
 * codes that have consequences of their own, and OnMessage calls it before the handler, whether or
 * not that one takes the error. ShowErrorMesseage and ShowErrorMessageStatic turn a code into a
 * toast with the text from the locale table. A code without a text stays silent, except in test
 * mode and for the requests listed here.
 */
#include "client/receive/ServerErrors.h"

#include <algorithm>

#include "client/model/contents/ContentsMode.h"
#include "client/receive/Ports.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "protocol/Class.h"
#include "protocol/enum_error.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"

using projectvosk_enum::eServerErrorCode;

namespace RecvHandler {

namespace {

// With alsoInPVPMode false the refusal is passed over in a PVP mode: no toast, and the target is
// kept.
struct Refusal {
    eServerErrorCode code;
    const char* text;
    bool alsoInPVPMode = true;
};
constexpr Refusal kTargetRefusals[] = {
    {eServerErrorCode::SetAttackTarget_DisableTarget, "PVP_SMG_0002", false},
    {eServerErrorCode::SetAttackTarget_DisableState, "PVP_SMG_0003", false},
    {eServerErrorCode::SetAttackTarget_Debuff, "PVP_SMG_0004"},
    {eServerErrorCode::SetAttackTarget_TargerBuff, "PVP_SMG_0005"},
    {eServerErrorCode::SetAttackTarget_PvpLevelLimit, said::TooLowToFight},  // which names the level
    {eServerErrorCode::SetAttackTarget_PvpArea, "PVP_SMG_0006"},
    {eServerErrorCode::SetAttackTarget_PvpProtected, "PVP_SMG_0007"},
};

// Of these the player hears even when there is no text for them: guilds' raids, souls, cities, reset potentials.
constexpr std::string_view kNeverSilent[] = {"req_GuildRaid", "req_soul_", "req_CityRegistration",
                                             "req_PetInitialPotential", "req_PolymorphInitialPotential"};

// Gives "Raid_NotFound (170)"; a code without a name gives its number twice, as in "170 (170)".
std::string NameAndNumber(eServerErrorCode code) {
    const std::string_view name = protocol::NameOf(code);
    const std::string number = std::to_string(int32_t(code));
    return (name.empty() ? number : std::string(name)) + " (" + number + ")";
}
// An empty text is blank too.
bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n") == text.npos; }

}  // namespace

void TreatServerError(const ResError& error) {
    const eServerErrorCode code = error.Code;
    if (code == eServerErrorCode::NotLoadNicknameFromRedis)
        ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid("CommonUI_0988"));
    for (const Refusal& refusal : kTargetRefusals) {
        if (refusal.code != code || (!refusal.alsoInPVPMode && NetData::isPVPMode())) continue;
        // The level goes along with whichever text is shown.
        ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleFormatByTid(
            refusal.text, GameCoreGroupLowData::GetConfigValue1_Tid(config::PvpLevel)));
        // Inside the loop, so the target goes only with a refusal that the table lists and the
        // mode lets through.
        ports::ReleaseAttackTarget();
    }
}

void ShowErrorMesseage(const ResError& error) {
    // Automatic use and a held attack go on while a lost line comes back, and are refused until the player is there.
    if (GameCoreManager::IsComingBack()) return;
    const eServerErrorCode code = error.Code;
    const auto isOfRequest = [&](std::string_view names) { return error.PacketName->starts_with(names); };
    // Test mode is left out because ShowErrorMessageStatic then adds name and number itself. The
    // requests are compared by prefix, so "req_soul_" covers "req_soul_equip".
    if (!GameCoreManager::isTestMode && IsBlank(GameCoreGroupLowData::GetServerErrorLocaleByTid(int32_t(code))) &&
        std::ranges::any_of(kNeverSilent, isOfRequest))
        return ports::ShowErrorToast(NameAndNumber(code));
    ShowErrorMessageStatic(code);
}

// Knows only the code, so it neither asks for the request nor stays silent while a connection
// comes back. In test mode 171 with a text becomes "(171) " and that text.
void ShowErrorMessageStatic(eServerErrorCode code) {
    std::string text(GameCoreGroupLowData::GetServerErrorLocaleByTid(int32_t(code)));
    if (GameCoreManager::isTestMode)
        text = "(" + std::to_string(int32_t(code)) + ") " + (IsBlank(text) ? NameAndNumber(code) : text);
    else if (IsBlank(text))
        return;
    ports::ShowErrorToast(text);
}

}  // namespace RecvHandler
