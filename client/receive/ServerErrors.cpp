#include "client/receive/ServerErrors.h"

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

}  // namespace

void TreatServerError(const ResError& error) {
    const eServerErrorCode code = error.Code;
    if (code == eServerErrorCode::NotLoadNicknameFromRedis)
        ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid("CommonUI_0988"));
    for (const Refusal& refusal : kTargetRefusals) {
        if (refusal.code != code || (!refusal.alsoInPVPMode && NetData::isPVPMode())) continue;
        ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleFormatByTid(
            refusal.text, GameCoreGroupLowData::GetConfigValue1_Tid(config::PvpLevel)));
        ports::ReleaseAttackTarget();
    }
}

void ShowErrorMesseage(const ResError& error) {
    // Automatic use and a held attack go on while a lost line comes back, and are refused until the player is there.
    if (!GameCoreManager::IsComingBack()) ShowErrorMessageStatic(error.Code);
}

void ShowErrorMessageStatic(eServerErrorCode code) {
    std::string text(GameCoreGroupLowData::GetServerErrorLocaleByTid(int32_t(code)));
    const bool isEmpty = text.find_first_not_of(" \t\r\n") == std::string::npos;
    if (GameCoreManager::isTestMode) {
        const std::string number = std::to_string(int32_t(code));
        if (isEmpty) {
            const std::string_view name = protocol::NameOf(code);
            text = (name.empty() ? number : std::string(name)) + " (" + number + ")";
        }
        text = "(" + number + ") " + text;
    } else if (isEmpty) {
        return;
    }
    ports::ShowErrorToast(text);
}

}  // namespace RecvHandler
