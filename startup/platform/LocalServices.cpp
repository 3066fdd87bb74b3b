/*
 * Answers for the publisher, the crash reporter and the device on the machine itself. Who is
 * signed in lies in StoredSettings as a name and a signed-out mark, which Remember writes
 * together; ids are computed from the name. Ask first handles signing in and out, then answers
 * early if nobody is signed in, and otherwise fills in the player and carries out the request. The
 * services in use are held here too, and Use exchanges them.
 */
#include "core/GameCoreSetting.h"
#include "platform/base/Log.h"
#include "platform/scene/Answer.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Text.h"
#include "startup/content/Pages.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/CrashReport.h"
#include "startup/platform/OutsideServices.h"
#include "startup/platform/Ports.h"

using platform::Log;
using platform::StoredSettings;
using platform::Task;

namespace {

constexpr const char *kPlayer = "LocalPlayer", *kIsSignedOut = "LocalPlayerSignedOut", *kPush = "LocalPushConsent",
                     *kPushAtNight = "LocalPushConsentAtNight";

// Players of this machine are told apart by their names alone. Who never signed out plays as the first one.
std::string LastPlayer() {
    return StoredSettings::GetText(kPlayer, "Player" + std::to_string(GameCoreSetting::instance()->PlayerId));
}
// Whoever was deleted comes back as somebody else.
std::string DeletionsOf(std::string_view name) { return "LocalPlayerDeletions_" + std::string(name); }
int64_t IdOf(std::string name) {
    const int32_t deletions = StoredSettings::GetInt(DeletionsOf(name));
    // After one deletion "Ann" is hashed as "Ann/1", which gives the name a new id. The first
    // player loses the fixed id from the settings in the same way.
    if (deletions) name += "/" + std::to_string(deletions);
    if (name == "Player" + std::to_string(GameCoreSetting::instance()->PlayerId))
        return GameCoreSetting::instance()->PlayerId;
    uint64_t id = 0xCBF29CE484222325u;
    for (const char c : platform::LowerCase(name)) id = (id ^ uint8_t(c)) * 0x100000001B3u;
    // The shift leaves at most 62 bits, so adding 1000 can't overflow, and a hashed id is never 0,
    // which AutoLogin reads as no player.
    return int64_t(id >> 2) + 1000;
}
// Nobody was told the first player's name, so those who come back are shown their characters.
void KeepCharacters() {
    auto characters = ports::CharactersOfPlayer();
    // No list means that the characters aren't known, and what was kept before stays.
    if (characters && !StoredSettings::GetInt(kIsSignedOut)) KeepPlayer({LastPlayer(), std::move(*characters)});
}
void Remember(std::string_view player, bool isSignedOut) {
    StoredSettings::SetText(kPlayer, player);
    StoredSettings::SetInt(kIsSignedOut, isSignedOut);
    StoredSettings::Save();
}

class LocalServices final : public OutsideServices {
public:
    Task<Reply> Ask(Request request, std::string argument) override {
        Reply reply;
        if (request == Request::SignOut) {
            // Has to come before Remember, because KeepCharacters writes nothing once the
            // signed-out mark is set.
            KeepCharacters();
            Remember(LastPlayer(), true);
        }
        if (request == Request::SignIn) {
            platform::Answer<std::string> name;
            ports::AskWhoPlays(
                KnownPlayers(), LastPlayer(),
                {GameCoreManager::instance(), [name](std::string_view given) { name.Give(std::string(given)); }});
            const std::string player = *co_await name.Wait(platform::Until::kForever);
            // An empty name changes nothing: whoever was signed in stays so, and after a sign-out
            // the request fails below.
            if (!player.empty()) Remember(player, false);
        }
        if (StoredSettings::GetInt(kIsSignedOut)) {
            // Only the two sign-ins fail while nobody is signed in, and the code sends AutoLogin
            // on to SignIn. Other requests succeed without reaching the settings and views below.
            reply.success = request != Request::AutoSignIn && request != Request::SignIn;
            if (!reply.success) reply.code = Reply::kNobodySignedIn;
            co_return reply;
        }
        reply.player.playerName = LastPlayer();
        reply.player.playerId = IdOf(reply.player.playerName);
        reply.player.did = "local";
        if (request == Request::DeletePlayer) {
            const std::string deletions = DeletionsOf(LastPlayer());
            // The reply already holds the old id; the raised count shows from the next IdOf on.
            StoredSettings::SetInt(deletions, StoredSettings::GetInt(deletions) + 1);
            // Without characters the player is forgotten. The signed-out mark set next keeps a
            // following SignOut from putting the characters back.
            KeepPlayer({LastPlayer()});
            Remember(LastPlayer(), true);
        }
        if (request == Request::WritePushConsent) {
            // For "1 0" push is stored as on and push at night as off.
            StoredSettings::SetInt(kPush, argument.starts_with('1'));
            StoredSettings::SetInt(kPushAtNight, argument.ends_with('1'));
            StoredSettings::Save();
        }
        ShowViews(request, argument);
        reply.push = StoredSettings::GetInt(kPush);
        reply.pushAtNight = StoredSettings::GetInt(kPushAtNight);
        co_return reply;
    }
    // The banners and news after a login are left out: nobody wants a browser then.
    void ShowViews(Request request, const std::string& argument) {
        constexpr const char* kNotice = "2";
        if (request == Request::SetPromotionInfo) promotionInfo = argument;
        if (request == Request::ShowPromotion && argument == kNotice) ShowPage("/pages/notice");
        if (request == Request::ShowInquiry) ShowPage("/pages/support");
        if (request == Request::ShowCommunity) ShowPage("/pages/community");
        if (request == Request::ShowTerms) ShowPage("/pages/terms");
        // The info comes from an earlier SetPromotionInfo and stays for later calls.
        if (request == Request::ShowCustomContents) ShowPage("/pages/coupon", promotionInfo);
    }
    Task<Permission> AskPermission(std::string name) override { co_return Permission::AlreadyGranted; }
    void Track(std::string_view event, std::string_view token) override { Log::Info("Attribution", "{}", event); }
    void StartCrashReports() override { WriteCrashReports(platform::DataFolder() + "/crash.txt"); }
    // With false, SendNativeMessage drops its replies and enterPipMode stops at once.
    bool CallActivity(std::string_view method, std::string_view text) override { return false; }

private:
    std::string promotionInfo;
};

std::unique_ptr<OutsideServices> current = std::make_unique<LocalServices>();

}  // namespace

OutsideServices& OutsideServices::Current() { return *current; }

std::unique_ptr<OutsideServices> OutsideServices::Use(std::unique_ptr<OutsideServices> services) {
    if (!services) services = std::make_unique<LocalServices>();
    // The caller owns the former services; a reference taken from Current() earlier lasts only as
    // long as they do.
    return std::exchange(current, std::move(services));
}
