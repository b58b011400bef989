#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

struct PlayerData;

/// The documents that the player has collected.
class RuntimeDocuments : public engine::Component
{
    REFLECT(RuntimeDocuments, engine::Component)

public:
    void OnInitPersistentEngine() {}
    void ClearCollection() {}
    void AssignPlayerDocuments(const PlayerData& /*playerData*/) {}
};

} // namespace Vel
