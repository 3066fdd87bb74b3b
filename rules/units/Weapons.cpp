/*
 * Hangs the models of a weapon on the sockets of a body and gives them back to their pool. Hold
 * first empties the hands with Drop, then takes a model for each part of the item's row and lets
 * Put fit it to its socket. Without the game's asset bundle neither Hold nor Drop changes
 * anything.
 */
#include "rules/units/Weapons.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "rules/units/Sockets.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"

using platform::Object;

// The two lists belong together by index; if their lengths differ, or there is no row, the result
// is empty. A Part only views its texts and doesn't own them.
std::vector<Weapons::Part> Weapons::PartsOf(uint32_t weaponItemTid) {
    const Item_EquipTable* row = GameCoreGroupLowData::GetItemEquipByTid(weaponItemTid);
    std::vector<Part> parts;
    if (row && row->EquipResource.size() == row->EquipSocket.size())
        for (size_t i = 0; i < row->EquipResource.size(); ++i)
            parts.push_back({row->EquipResource[i], row->EquipSocket[i]});
    return parts;
}

void Weapons::Put(Object& weapon, Object& socket, float scale) {
    // Parent first, so that the local placement is set for the new socket.
    weapon.SetParent(&socket);
    weapon.SetLocal({{}, {}, {scale, scale, scale}});
    weapon.SetLayer(socket.Layer(), true);
    if (auto* view = weapon.GetBelow<platform::ModelView>()) view->SetLook({});  // who had it before may have died
}

void Weapons::Hold(Object& body, uint32_t weaponItemTid, float scale) {
    Drop(body);
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    if (!assets) return;
    for (const Part& part : PartsOf(weaponItemTid)) {
        Object* socket = Sockets::Find(body, part.socket);
        Object* weapon = socket ? assets->GetGameObjectByPool(part.resource, socket, "weapon") : nullptr;
        if (weapon) Put(*weapon, *socket, scale);
    }
}

void Weapons::Drop(Object& body) {
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    // Backwards, so that a child leaving the list doesn't shift those still to come.
    for (const char* hand : {"Weapon_R", "Weapon_L"})
        if (const Object* socket = assets ? Sockets::Find(body, hand) : nullptr)
            for (size_t i = socket->Children().size(); i > 0; --i) assets->ReleaseObject(socket->Children()[i - 1]);
}
