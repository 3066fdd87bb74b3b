/*
 * Moves the accounts, the login server and the game server on together, one step for each call of
 * Update. Accounts are built first and so destroyed last.
 */
#include "practice/PracticeServer.h"

#include "core/GameCoreSetting.h"
#include "platform/base/Log.h"
#include "practice/game/Hooks.h"

PracticeServer::PracticeServer(std::string accountsFile) : PracticeServer(std::move(accountsFile), Ports()) {}

PracticeServer::PracticeServer(std::string accountsFile, Ports ports)
    : accounts(std::move(accountsFile)), login(*this, ports.login), game(*this, ports.game) {
    QvNet::QvClientCore::SetKey(GameCoreSetting::instance()->NetworkKey);
}

PracticeServer::~PracticeServer() {
    try {
        // An exception that left a destructor would end the program, so both kinds are logged here
        // instead.
        game.CutConnections();
        game.Update();
        // The destructor of the accounts runs after this body and writes only what is marked as
        // changed.
        accounts.MarkChanged();
        practice::ServerEnds::RunAll(*this);
    } catch (const Refused& refused) {
        platform::Log::Error("Practice", "the end of the server was refused: {}", int(refused.code));
    } catch (const std::exception& error) {
        platform::Log::Error("Practice", "the end of the server failed: {}", error.what());
    }
}

void PracticeServer::Update() {
    accounts.RemoveDeleted();
    login.Update();
    game.Update();
    accounts.Update();
}
