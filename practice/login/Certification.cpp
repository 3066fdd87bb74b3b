// The proof of identity. A page with one button stands in for the outside service: whoever presses it is believed.
#include "platform/text/Format.h"
#include "practice/PracticeServer.h"
#include "practice/Token.h"
#include "practice/login/Replies.h"

using Json = nlohmann::json;

namespace {

std::string Page(std::string_view content) {
    return R"(<!DOCTYPE html>
<meta charset="utf-8"><title>Confirm your identity</title>
<style>
  body { font: 20px serif; background: #1d1a17; color: #eadfc8; text-align: center; padding-top: 20vh }
  button { font: inherit; padding: 12px 36px; background: #b98f4a; border: 0; border-radius: 6px }
</style>
)" + std::string(content);
}

// Opens a transaction whose token links the steps: Show displays the button for it, Press sets its
// entry to true, and Result reads the entry. Whatever is thrown here, also by at() when the name
// is missing, reaches the asker as status 400, and no transaction is opened then.
std::string Sign(PracticeServer& server, const HttpQuestion& question) {
    CheckKey(question);
    if (Json::parse(question.body).at("name") == "") throw std::runtime_error("not_exist_user");
    const std::string transaction = NewToken();
    server.login.certifications[transaction] = false;
    return Success({{"txId", transaction},
                    {"naverAppSchemeUrl",
                     platform::Format("http://127.0.0.1:{0}/certify/{1}", server.login.Port(), transaction)}});
}
HttpAnswer sign{"/naver-sign", Sign};

std::string Show(PracticeServer& server, const HttpQuestion& question) {
    if (!server.login.certifications.contains(question.subject)) return Page("<p>This page is no longer valid.");
    // The subject is put into the page only after it was found as a key in certifications.
    return Page("<p>Are you who you say you are?<form method=\"post\" action=\"/certified/" + question.subject +
                "\"><button id=\"yes\">Yes, I am</button></form>");
}
HttpAnswer show{"/certify/", Show};

std::string Press(PracticeServer& server, const HttpQuestion& question) {
    const auto transaction = server.login.certifications.find(question.subject);
    if (transaction == server.login.certifications.end()) return Page("<p>This page is no longer valid.");
    // Pressing twice changes nothing more. Once Result has removed the entry, the button leads to
    // the page that is no longer valid.
    transaction->second = true;
    return Page("<p>Thank you. Please go back to the game.");
}
HttpAnswer press{"/certified/", Press};

std::string Result(PracticeServer& server, const HttpQuestion& question) {
    CheckKey(question);
    const Json body = Json::parse(question.body);
    const auto transaction = server.login.certifications.find(body.at("txId"));
    // An unknown transaction and an unpressed one both give false, and an unpressed one stays, so
    // the client can ask again. After the press one question gets true and removes the entry; the
    // next one gets false.
    const bool isSigned = transaction != server.login.certifications.end() && transaction->second;
    if (isSigned) {
        server.login.certifications.erase(transaction);
        if (Account* account = server.accounts.FindGuest(body.at("device_id").get<std::string>())) {
            account->certificationStep = kCertified;
            server.accounts.MarkChanged();
        }
    }
    return Success({{"sign_result", isSigned}});
}
HttpAnswer result{"/naver-sign-result", Result};

}  // namespace
