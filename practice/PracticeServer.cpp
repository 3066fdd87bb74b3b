#include "practice/PracticeServer.h"

#include "core/GameCoreSetting.h"

PracticeServer::PracticeServer(std::string accountsFile) : PracticeServer(std::move(accountsFile), Ports()) {}

PracticeServer::PracticeServer(std::string accountsFile, Ports ports)
    : accounts(std::move(accountsFile)), login(*this, ports.login), game(*this, ports.game) {
    QvNet::QvClientCore::SetKey(GameCoreSetting::instance()->NetworkKey);
}

PracticeServer::~PracticeServer() = default;

void PracticeServer::Update() {
    accounts.RemoveDeleted();
    login.Update();
    game.Update();
    accounts.Update();
}
