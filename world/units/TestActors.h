/*
 * Gives tests an actor's record, filled in as a server notice would carry it, and a hilly ground
 * to walk on. The ground becomes the main navigation mesh for as long as a Hills object lives, so
 * a test must keep that object while units move.
 */
#pragma once
#include <cmath>

#include "client/model/character/ActorInfo.h"
#include "client/receive/VectorChange.h"
#include "platform/models/MeshBuilder.h"
#include "platform/nav/NavMesh.h"
#include "platform/nav/NavMeshBuilder.h"

namespace test {

// Values for ActorType; Actor compares with the first to decide whether a cuid is set.
constexpr uint64_t kPlayerType = 2, kMonsterType = 8;

// Somebody with full health, as the server tells of who comes into sight.
inline protocol::Shared<projectvosk_messages::ActorBaseInfo> Actor(uint64_t suid, uint64_t type, uint32_t tid,
                                                                   platform::Vector3 at) {
    auto info = protocol::New<projectvosk_messages::ActorBaseInfo>();
    info->ActorOID = suid;
    info->ActorType = type;
    info->TableID = tid;
    // Other types are left without a cuid.
    if (type == kPlayerType) info->cuid = suid;
    info->Position = RecvHandler::VectorChange(at);
    info->Direction = RecvHandler::VectorChange(platform::Vector3{});
    info->HpInfo = protocol::New<razevazurov_urediv::HpInfo>();
    info->HpInfo->CurHp = info->HpInfo->MaxHp = 100;
    return info;
}

// 200 m of hills to walk on, while it lives.
struct Hills {
    // Heights stay between -2 and 2, being the sum of a sine and a cosine.
    Hills() {
        platform::MeshBuilder ground;
        ground.Ground(
            200, 100, 1, [](float x, float z) { return std::sin(x * 0.05f) + std::cos(z * 0.04f); },
            [](float, float) { return platform::Color{}; });
        platform::NavMeshBuilder builder;
        builder.AddGround(ground.Take());
        platform::NavMesh::SetMain(platform::NavMesh::Load(builder.Build()));
    }
    // Clears the main mesh instead of restoring an earlier one, so two Hills mustn't overlap.
    ~Hills() { platform::NavMesh::SetMain(nullptr); }
    Hills(const Hills&) = delete;
};

}  // namespace test
