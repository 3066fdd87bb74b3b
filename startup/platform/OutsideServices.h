#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "platform/scene/Routine.h"

// What the publisher, the attribution service, the crash reporter and the device do for the game. The program brings a
// local version, so that it runs without any of them.
class OutsideServices {
public:
    enum class Request : uint8_t {
        SetUp,  // with the certification key
        CheckMaintenance,
        ShowTerms,
        AutoSignIn,
        SignIn,
        SignOut,
        ReadPushConsent,
        WritePushConsent,  // "notices night", each 0 or 1
        AskPushPermission,
        ShowPromotion,       // its type; ends when the view is closed
        ShowCustomContents,  // "type key"; ends when the view is closed
        SetPromotionInfo,    // what the next of these views learns, as JSON
        ShowCommunity,
        ShowInquiry,
        ShowReview,
        ReadBanners,
        ReadInvitation,
        DeletePlayer,
        SetServerId,
    };
    struct Player {
        int64_t playerId = 0;
        std::string playerName, did, playerToken;
    };
    struct Reply {
        bool success = true;
        bool exit = false;  // the program has to end
        int32_t code = 0;   // 0 is success
        static constexpr int32_t kNobodySignedIn = -1200046;
        std::string message;
        Player player;
        bool push = false, pushAtNight = false;
    };
    enum class Permission : uint8_t { AlreadyGranted, Granted, Denied, DeniedForGood };

    virtual ~OutsideServices() = default;
    virtual platform::Task<Reply> Ask(Request request, std::string argument) = 0;
    virtual platform::Task<Permission> AskPermission(std::string name) = 0;
    virtual void Track(std::string_view event, std::string_view token) = 0;
    virtual void StartCrashReports() = 0;
    // Calls the device's activity. Answers whether there is one.
    virtual bool CallActivity(std::string_view method, std::string_view text) = 0;

    static OutsideServices& Current();
    // None brings the local version back. Answers the one used before.
    static std::unique_ptr<OutsideServices> Use(std::unique_ptr<OutsideServices> services);
};
