// What became of all that players have, said once to those who are there.
#include "practice/PracticeServer.h"
#include "practice/accounts/Troubles.h"
#include "practice/game/Hooks.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"

static practice::Tick tell{1, [](PracticeServer& server, double) {
                               std::vector<Player*> present = server.game.Players();
                               std::erase_if(present, [](Player* player) { return !practice::ActorOf(*player); });
                               if (present.empty()) return;
                               for (const std::string& trouble : TakeAccountTroubles()) {
                                   projectvosk_messages::NotiServerNotice notice;
                                   notice.notice_type = projectvosk_enum::eServerNoticeType::eNoticeType_Chatting;
                                   notice.contents = trouble;
                                   for (Player* player : present) player->Send(notice);
                               }
                           }};
