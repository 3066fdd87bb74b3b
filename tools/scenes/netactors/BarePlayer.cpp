/*
 * Runs a player that signs in, picks or makes a character, enters the world and shows the actors
 * around it as cubes seen from above. Play goes through the session step by step as a routine,
 * while Hear turns incoming messages into NetActors, which are kept in NetActorMgr. MyActorOID
 * there ties the two together: it says which marker is the player's own, and the camera, the
 * status line and the search for monsters depend on it. What the session changes in global flags
 * and stored settings is put back in OnDestroy.
 */
#include <algorithm>

#include "client/receive/Traffic.h"
#include "client/receive/VectorChange.h"
#include "client/requests/Lobby.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "gamedata/table/Table.h"
#include "login/characters/Nickname.h"
#include "login/characters/StatPoints.h"
#include "login/flow/Account.h"
#include "login/flow/EnterWorld.h"
#include "login/flow/GameServerLogin.h"
#include "login/flow/SignIn.h"
#include "platform/base/Log.h"
#include "platform/display/DrawWish.h"
#include "platform/math/Random.h"
#include "platform/models/MeshBuilder.h"
#include "platform/render/Renderer.h"
#include "platform/render/Views.h"
#include "platform/scene/Answer.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "platform/ui/Screen.h"
#include "protocol/message_type.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/reconnect/Ports.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/netactors/NetTestActor.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/Units.h"

using namespace platform;
using namespace projectvosk_messages;
using projectvosk_enum::eActorState;
using projectvosk_enum::eActorType;
using RecvHandler::VectorChange;
using Return = eGameReconnectionUpdateType;

namespace {

// Plays without a world: signs in by itself, with an account of its own, and shows as markers whom the server tells of.
// A server has much to do for many of them, the machine that runs them little.
class BarePlayer final : public Component {
public:
    void OnStart() override {
        MakeView();
        // Added before Play starts, so that the listener is there when the answer to entering the
        // world arrives, which sets MyActorOID.
        Traffic::listeners.Add(
            {this, [this](Traffic::Way way, Vud::MessageType type, const protocol::Message& message) {
                 if (way == Traffic::Way::In) Hear(type, message);
             }});
        Every(2, "SeekMonsters", [this] { SeekMonsters(); });
        Run(Play());
    }
    void OnFrame() override {
        // Clearing isPlaying first makes this run once for a loss. Forget also drops the own
        // marker, so the status line falls back to the text in doing.
        if (isPlaying && !ports::IsConnected()) {  // why was told by then
            isPlaying = false;
            Forget();
            doing = "has lost the connection";
            Log::Error("NetActors", "this player {}", doing);
        }
        ShowLine();
        const NetActor* own = NetActorMgr::GetActor(NetActorMgr::MyActorOID);
        // The eye hangs 200 above the own marker. Without one it stays where it was last.
        if (own) eye->SetPosition(own->GetPosition() + Vector3{0, 200, 0});
    }
    void OnDestroy() override {
        // The registry, the reconnection type and the stored settings outlive this component, so
        // they are put back by hand. The guest and the server were read when it was constructed,
        // before the session could change them.
        Forget();
        GameCoreManager::isGameReconnectionUpdateType = Return::None;
        if (GameCoreManager* core = GameCoreManager::Existing()) core->isNotReconnection = false;
        StoredSettings::SetText(NetworkLogic::kLastGuest, guestBefore);
        NetworkLogic::SaveServerID(serverBefore);
    }

private:
    // ---- the session
    Routine Play() {
        co_await NextFrame();
        InGameCameraMgr::Drop();  // the field's camera would draw all of it a second time
        GameCoreManager::instance()->isNotReconnection = true;
        const auto cuid = co_await ComeToCharacters();
        // Nothing is left to report: doing already holds the reason by then.
        if (!cuid) co_return;
        // As after a lost connection nothing loads and nobody is told anything.
        GameCoreManager::isGameReconnectionUpdateType = Return::InGameEnter;
        // Zero means an account without a character, which is no failure, unlike an empty
        // optional.
        const uint64_t own = *cuid ? *cuid : co_await MakeCharacter();
        doing = "enters the world";
        Answer<bool> isError;
        NetworkLogic::ReqLoginCharacter(own, true, {this, [isError](bool error) { isError.Give(error); }});
        // A wait that ends without an answer counts as a refusal, since value_or(true) turns it
        // into an error.
        if ((co_await isError.Wait(60)).value_or(true)) co_return End("isn't let into the world");
        // From here on only this scene listens. What came before waits for units that nobody makes.
        GameCoreManager::isGameReconnectionUpdateType = Return::LoginServerConnection;
        CharacterMgr::ForgetWaiting();
        // From now on OnFrame watches the connection. Until here the steps above deal with their
        // own failures.
        isPlaying = true;
        Log::Info("NetActors", "this player is in the world");
    }

    // Answers the one that the account has, or 0. None: there is no way in.
    Task<std::optional<uint64_t>> ComeToCharacters() {
        using enum NetworkLogic::eSignInEnd;
        // Each round signs in afresh, because a lost place on the game server leads back to the
        // start. The other outcomes leave the loop.
        for (;;) {
            doing = "signs in";
            const auto signedIn = co_await NetworkLogic::SignIn(AccountId());
            if (signedIn.end != Ready) {
                End(signedIn.end == Failed               ? "gets no answer from the login server"
                    : signedIn.end == NeedsCertification ? "would first have to prove who it is"
                                                         : "finds no server to play on");
                co_return std::nullopt;
            }
            doing = "waits for a place on the game server";
            // The callback holds a copy, through which it gives the value that this routine waits
            // for.
            Answer<uint64_t> character;
            NetworkLogic::LoginGameServer(signedIn.serverId, true,
                                          {this, [character](bool, uint64_t cuid) { character.Give(cuid); }});
            // The second condition matters when the attempt ends without a callback: waiting for
            // the answer alone would then never finish.
            co_await Until([&] { return character.IsGiven() || !NetworkLogic::isTryingGameSeverLogin(); });
            if (!character.IsGiven()) continue;  // the place was lost meanwhile
            // The answer is known to be given here, so a wait of 0 is enough and the optional
            // holds a value.
            const uint64_t cuid = *co_await character.Wait(0);
            // Any other value goes back to Play, 0 included, where it leads to making a character.
            if (cuid != NetworkLogic::kGivenUp) co_return cuid;
            doing = "has given up";  // which was told by then
            co_return std::nullopt;
        }
    }

    // The reason completes a sentence that begins with "This player", so it must start with a
    // verb: "isn't let into the world" gives "This player isn't let into the world." The pointer
    // is kept in a string, the log and the popup use it at once.
    void End(const char* why) {
        doing = why;
        Log::Error("NetActors", "this player {}", why);
        ShowLastPopup(platform::Format("This player {0}.", why));
    }

    // Not the one that plays on this machine.
    static std::string AccountId() {
        // Made once and stored, so a later run signs in with the same account and can find the
        // character made before.
        constexpr const char* kAccount = "NetActorsAccount";
        if (!StoredSettings::Has(kAccount))
            StoredSettings::SetText(kAccount, "bare" + std::to_string(Random::Bits() >> 20));
        return StoredSettings::GetText(kAccount);
    }

    // Tries up to five times, each time with a new name and a class drawn anew from those open for
    // creation. Gives 0 when no class is open or no attempt succeeds.
    Task<uint64_t> MakeCharacter() {
        doing = "makes a character";
        std::vector<const CharacterTable*> classes;
        for (const CharacterTable* row : gamedata::All<CharacterTable>())
            if (row->CreateOpen) classes.push_back(row);
        for (int attempt = 0; attempt < 5 && !classes.empty(); ++attempt) {  // names may be taken
            const CharacterTable& row = *classes[size_t(Random::Range(0, int(classes.size())))];
            // The recommended points depend on the class, so they are worked out again for each
            // attempt.
            const StatPoints points = StatPoints::Recommended(row);
            const auto spent = [&](StatPoints::Stat stat) { return uint32_t(points.Extra(stat)); };
            const auto reply = co_await MClient::OnReqCreateCharacter(row.TID, nickname::Random(),
                                                                      spent(StatPoints::STR), spent(StatPoints::DEX),
                                                                      spent(StatPoints::INT), spent(StatPoints::CON));
            // The reply lists characters, and the last of them is taken for the new one. An empty
            // list counts as a failed attempt.
            if (reply && !reply->CharSelectionInfos.empty()) co_return reply->CharSelectionInfos.back()->Cuid;
        }
        co_return 0;
    }

    // ---- what the server tells
    void Hear(Vud::MessageType type, const protocol::Message& message) {
        using enum Vud::MessageType;
        // The casts are unchecked: type and message must belong together, as the type alone
        // decides what the message is read as.
        switch (type) {
            case res_EnterWorld:
                return Enter(static_cast<const ResEnterWorld&>(message));
            case noti_AddActor:
                for (const auto& info : static_cast<const NotiAddActor&>(message).ActorInfos) Add(*info);
                return;
            case noti_RemoveActor:
                for (uint64_t id : static_cast<const NotiRemoveActor&>(message).ActorOIDs) Remove(id);
                return;
            case noti_ChangeState: {
                const auto& notice = static_cast<const NotiChangeState&>(message);
                // A state for somebody without a marker is dropped. The whole notice is passed on
                // because the new state also takes its position from it.
                if (NetActor* actor = NetActorMgr::GetActor(notice.ActorOID))
                    actor->ChangeState(notice.StateID, notice);
                return;
            }
            case noti_ActorMove:
                return Move(static_cast<const NotiActorMove&>(message));
            case noti_ServerKick:  // its handler tells why
                GameCoreManager::isGameReconnectionUpdateType = Return::None;
                return;
            default:
                return;
        }
    }

    // Also after a death, which leads to another place.
    void Enter(const ResEnterWorld& answer) {
        // Must come before the next line, as Forget sets MyActorOID to 0. The markers of the
        // former place go with it.
        Forget();
        NetActorMgr::MyActorOID = answer.MyPlayerOID;
        stageTid = answer.StageId;
        // Nothing has to be loaded here, so the server is told at once.
        NetActor::Send(ReqStageLoaded());
    }

    // One begins and rises in a village, where there is nobody to fight.
    void SeekMonsters() const {
        const auto isMonster = [](const NetActor* actor) { return actor->Is(eActorType::Monster); };
        const NetActor* own = NetActorMgr::GetActor(NetActorMgr::MyActorOID);
        // Another state means that the player is busy or dead, and no marker at all that it is
        // between places.
        if (!own || own->GetStateID() != eActorState::eIdle) return;
        // One known monster is enough to stay, since the idle state already picks targets from the
        // markers.
        if (std::ranges::any_of(NetActorMgr::GetAllActors(), isMonster)) return;
        std::vector<const Teleport_InfoTable*> ways;
        // Gathers the teleports of those areas that have both a known teleport and a list of
        // monsters. With three areas of which two qualify, ways holds two entries and the draw
        // below is between 0 and 1.
        for (const Stage_AreaTable* area : GameCoreGroupLowData::GetStageAreaInfoByStageTid(stageTid))
            if (const auto* way = GameCoreGroupLowData::GetTeleportInfoByTid(area->TeleportInfo);
                way && !area->AppearMonsterList.empty())
                ways.push_back(way);
        if (ways.empty()) return;
        ReqSetMovePosition request;
        request.Position = VectorChange(GameCoreGroupLowData::GetTeleportPointPosByTid(
            ways[size_t(Random::Range(0, int(ways.size())))]->TeleportPoint));
        NetActor::Send(request);
    }

    void Add(const ActorBaseInfo& info) {
        // The registry keeps the first of an id, so an older marker has to go or the new one would
        // never be found by its id.
        Remove(info.ActorOID);
        Object* object = Object::Create("actor", Owner());
        // The mesh comes before the type and the state, because both colour it and would find
        // nothing to paint.
        object->Add<MeshView>(cube);
        NetActor& actor = object->Add<NetTestActor>()->m_NetActor;
        actor.SetOID(info.ActorOID);
        actor.SetActorType(info.ActorType);
        // Id, type and registration precede the first state: its Init compares the id with the own
        // one, chooses a colour by type and may start to look for targets among the registered.
        NetActorMgr::AddActor(info.ActorOID, actor);
        NotiChangeState now;  // who does anything else is told of next
        now.Position = info.Position;
        // Missing health information counts as alive. Known health of 0 makes the marker start
        // dead, which for the own player also starts the wait for rising.
        const bool isDead = info.HpInfo && !info.HpInfo->CurHp;
        actor.ChangeState(isDead ? eActorState::eDeath : eActorState::eIdle, now);
    }
    static void Remove(uint64_t id) {
        // Destroying at once, and not later in the frame, frees the id for an Add that follows
        // directly. An unknown id is ignored.
        if (const NetActor* actor = NetActorMgr::GetActor(id)) actor->RenderActor->GetSceneObject()->DestroyNow();
    }
    static void Forget() {
        // The list is a copy, so the loop isn't disturbed when a destroyed marker leaves the
        // registry.
        for (const NetActor* actor : NetActorMgr::GetAllActors()) actor->RenderActor->GetSceneObject()->DestroyNow();
        NetActorMgr::MyActorOID = 0;
    }

    static void Move(const NotiActorMove& notice) {
        NetActor* actor = NetActorMgr::GetActor(notice.ActorOID);
        // Both ends are needed for a path, so a notice that lacks one changes nothing.
        if (!actor || !notice.CurrentPosition || !notice.TargetPosition) return;
        const Vector3 from = VectorChange(*notice.CurrentPosition), to = VectorChange(*notice.TargetPosition);
        // From {0, 0, 0} to {3, 0, 4} the direction is {0.6, 0, 0.8}. An actor in a state that
        // doesn't walk ignores the call, so the change of state has to come first.
        actor->SetPathMove(from, (to - from).Normalized(), to, notice.MoveSpeed);  // the notice's own is a turn
    }

    // ---- what one sees
    void MakeView() {
        thrifty.perSecond = 20;
        Renderer* renderer = Renderer::Main();
        eye = Object::Create("eye", Owner());
        // A pitch of 90 degrees looks straight down, so the map lies in x and z.
        eye->SetRotation(Quaternion::Euler({90, 0, 0}));
        auto* view = eye->Add<CameraView>(1);
        view->lens.height = 110;  // nearly all that a player is told of
        view->shadowReach = 0;
        view->background = {24, 28, 36};
        view->surroundings = std::make_shared<Surroundings>();
        view->surroundings->isFoggy = view->surroundings->showsSky = false;
        // Without a renderer the cube stays 0 and there is no ground, but the session runs on.
        if (!renderer) return;
        cube = renderer->AddMesh(MeshBuilder().Box({2, 2, 2}).Take());
        // Squares far below, so that one sees who moves.
        constexpr int kSquares = 30;
        constexpr float kSize = 10;
        MeshBuilder squares;
        squares.Paint({34, 39, 48});
        // Odd columns start one square later, which makes a chessboard: x = -30 begins at z = -30,
        // x = -29 at z = -29. Each of the 60 columns gets 30 squares, so 1800 boxes end up in a
        // single mesh.
        for (int x = -kSquares; x < kSquares; ++x)
            for (int z = -kSquares + (x & 1); z < kSquares; z += 2)
                squares.At({float(x) * kSize, -100, float(z) * kSize}).Box({kSize, 1, kSize});
        const MeshId ground = renderer->AddMesh(squares.Take());
        Object::Create("ground", Owner())->Add<MeshView>(ground, Material{.lit = false, .castsShadow = false});
    }
    void ShowLine() {
        ui::Screen* screen = ui::Screen::Main();
        if (!screen) return;
        // Made on the first call that finds a screen, and reused after that.
        if (!line) {
            line = std::make_unique<ui::Text>(*screen, "netActors");
            line->SetFontSize(22);
            line->SetAlign(ui::Along::Left, ui::Down::Top);
            line->Fill(16);
        }
        const int count = int(NetActorMgr::GetAllActors().size());
        const NetActor* own = NetActorMgr::GetActor(NetActorMgr::MyActorOID);
        // The own marker's state wins over doing, which is shown before the marker arrives and
        // after it is gone.
        line->Set(platform::Format("Actors: {0}. This player {1}.", count, own ? TextOf(own->GetStateID()) : doing));
    }
    static const char* TextOf(eActorState state) {
        switch (state) {
            case eActorState::eIdle:
                return "looks for somebody to attack";
            case eActorState::eMove:
                return "walks";
            case eActorState::eMoveAttack:
                return "runs to its target";
            case eActorState::eAttack:
                return "attacks";
            case eActorState::eDeath:
                return "is dead and will rise";
            default:
                return "is in the world";
        }
    }

    // The title goes on offering who plays on this machine, and where.
    const std::string guestBefore = StoredSettings::GetText(NetworkLogic::kLastGuest);
    // Like the guest above, read while the component is constructed, before OnStart can begin to
    // sign in.
    const int32_t serverBefore = NetworkLogic::LastLoginServerID();

    std::string doing = "waits";
    // True from entering the world until the connection is lost.
    bool isPlaying = false;
    // Set by each Enter and read by SeekMonsters to find the areas of the present stage.
    uint32_t stageTid = 0;
    DrawWish thrifty;
    MeshId cube = 0;
    Object* eye = nullptr;
    std::unique_ptr<ui::Text> line;
};

ToolScene scene{"NetActors", ToolScene::Needs::Content, [] { Object::Create("NetActors")->Add<BarePlayer>(); }};

}  // namespace
