#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include <algorithm>
#include <memory>
#include <vector>

namespace Vel
{

class ActionListAsset;

/// Something that the player can do with an item. Its ID, unique among those of the item, is what saves know it by.
class InvInteractionBase : public engine::Object
{
    REFLECT(InvInteractionBase, engine::Object, actionList, idPlusOne)

public:
    engine::Ref<ActionListAsset> actionList;
    int idPlusOne = 0; ///< 0 when it has no ID yet

    int ID() const { return idPlusOne - 1; }
    void SetID(int value) { idPlusOne = value + 1; }

    /// Gives it an ID that none of the others has, unless it has one.
    template <class Interaction>
    void Upgrade(const std::vector<std::shared_ptr<Interaction>>& all)
    {
        if (idPlusOne != 0) return;

        const auto isTaken = [&](const auto& other)
        { return other && other.get() != this && other->idPlusOne == idPlusOne; };

        idPlusOne = 1;
        while (std::ranges::any_of(all, isTaken))
            ++idPlusOne;
    }
};

} // namespace Vel
