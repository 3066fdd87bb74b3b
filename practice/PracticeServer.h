#pragma once
#include "practice/Parts.h"
#include "practice/accounts/Accounts.h"
#include "practice/game/GameServer.h"
#include "practice/login/LoginServer.h"

// The login server and the game servers of the practice world, on this machine only. All their answers are made inside
// Update, on the caller's thread, from the game data that is loaded there: a test calls it with every frame.
class PracticeServer {
public:
    struct Ports {
        uint16_t login = 0, game = 0;  // 0: any free one
    };
    // Throws std::runtime_error when it can't listen.
    explicit PracticeServer(std::string accountsFile = {});
    PracticeServer(std::string accountsFile, Ports ports);
    ~PracticeServer();  // whoever is still there leaves, and is remembered where he stands

    void Update();

    bool isForTesters = false;  // gives them whatever they ask for
    bool hasOffers = false;     // for a limited time, at a level: windows that come by themselves

    Accounts accounts;
    LoginServer login;
    GameServer game;
    Parts parts;
};
