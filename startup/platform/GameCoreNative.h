#pragma once
#include <map>
#include <optional>
#include <vector>

#include "platform/base/Bound.h"
#include "platform/scene/Component.h"
#include "startup/platform/OutsideServices.h"

// The bridge from the game to its device and to the publisher's services, on the core manager's object.
class GameCoreNative : public platform::Component {
public:
    using Result = OutsideServices::Reply;
    using PaxoLoginData = OutsideServices::Player;
    using Done = platform::Bound<void(bool)>;
    using SignedIn = platform::Bound<void(bool, const Result&, const std::optional<PaxoLoginData>&)>;

    // The last player who signed in, until the sign-out.
    static inline std::optional<PaxoLoginData> PrevPaxoLoginData;

    GameCoreNative() = default;
    GameCoreNative(const GameCoreNative&) = delete;
    void Init();

    // ---- the device's activity
    void NativeCallFun(std::string_view message);  // what the activity says: a name, "/", a value
    void SendNativeMessage(std::string_view name, std::string_view data, platform::Bound<void(std::string_view)> reply);
    void CallToastMsg(std::string_view text);
    void enterPipMode(bool allow);
    void PipModeAceitve();
    void GetDeviceSimState();

    // ---- permissions: a notice once on this device, then each that is missing
    platform::Routine PermissionCheckUpdate();

    // ---- the publisher
    // False when set-up failed; the caller decides about another attempt.
    platform::Task<bool> PaxoSetup();
    platform::Task<bool> CheckMaintenance();
    void ShowTerms(Done done = {});
    void PaxoAutoLogin(SignedIn done);
    void PaxoLogin(SignedIn done);
    void Logout(Done done = {});
    void SetPushData(bool push, bool pushAtNight, Done done = {});
    void ShowCommunity();
    void PaxoShowInquiry();
    void TotalShowPaxoShowPromotion(platform::Bound<void()> closed = {});
    void PaxoShowPromotion(int type, platform::Bound<void()> closed = {});  // 0 banner, 1 news, 2 notice
    void PaxoShowCustomContents(int type, std::string_view key, platform::Bound<void()> closed = {});
    void SetPromotionInfo(std::string json);  // what the next view learns
    void GetBannerInfo();
    void GetAppInvitationData();
    void ShowReview(Done done = {});  // silent when it can't be shown
    void SetServerId(uint32_t server);
    void AccountDelete();

    // Milestones for the attribution service. Names that it doesn't know are dropped.
    void SendTrakkaEvent(std::string_view name);

private:
    platform::Routine CrashReporterInit();
    platform::Task<Result> Ask(OutsideServices::Request request, std::string argument = {});
    platform::Routine AskAndTell(OutsideServices::Request request, std::string argument, Done done);
    platform::Routine AutoLogin(SignedIn done);
    platform::Routine ReadPushConsent();
    platform::Task<Result> Login();
    platform::Routine ShowBothPromotions(platform::Bound<void()> closed);
    platform::Routine DeleteAccount();

    std::map<std::string, std::vector<platform::Bound<void(std::string_view)>>, std::less<>> NativeReturnDataDic;
    static inline bool isFirest = true;  // the promotions are still to be shown
};
