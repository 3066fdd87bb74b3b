// That nothing can be kept is told to everybody who is there, again while it lasts, and when it is over.
#include "platform/time/Clock.h"
#include "practice/PracticeServer.h"
#include "practice/game/Hooks.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"

using namespace projectvosk_enum;

namespace {

// What a player was last told, and as whom. It starts with an empty text, which also means that
// all is kept, so a player who arrives while the disk works hears nothing.
struct DiskNews {
    std::string text;
    const Character* to = nullptr;  // each begins anew; none in the lobby
    double at = 0;
};

void Tell(Player& player, eServerNoticeType type, const std::string& text) {
    projectvosk_messages::NotiServerNotice notice;
    notice.notice_type = type;
    notice.contents = text;
    player.Send(notice);
}

practice::Tick tell{1, [](PracticeServer& server, double) {
                        constexpr double kAgain = 5 * 60;
                        const std::string& text = server.accounts.WhyNotKept();
                        const double now = platform::Clock::RealSeconds();
                        for (Player* player : server.game.Players(Step::SignedIn)) {
                            // Somebody between the lobby and the world is passed over and the
                            // record stays as it is, so a later run still tells them.
                            const bool isArriving = player->step != Step::SignedIn && !practice::ActorOf(*player);
                            DiskNews& told = player->parts.Get<DiskNews>();
                            // The all-clear holds for the player, a complaint for one character,
                            // so a change of character has it told again.
                            const bool isKnown = told.text == text && (text.empty() || told.to == player->character);
                            // A complaint told at second 1000 comes again from second 1300 on.
                            if (isArriving || (isKnown && (text.empty() || now < told.at + kAgain))) continue;
                            if (text.empty())
                                Tell(*player, eServerNoticeType::eNoticeType_All,
                                     "The disk takes files again: all that you did is saved.");
                            // After the all-clear this sends the empty text, so no complaint is
                            // left as the last in-game notice.
                            Tell(*player, eServerNoticeType::eNoticeType_InGame, text);
                            told = {text, player->character, now};
                        }
                    }};

}  // namespace
