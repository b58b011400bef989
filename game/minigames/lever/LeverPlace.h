#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"

namespace Tinmoor2::MiniGames::LeverPuzzle
{

class Lever;
struct LeverModel;

class LeverPlace : public engine::Component
{
    REFLECT(LeverPlace, engine::Component)

public:
    Lever* InnerLever() const { return _innerLever; }
    void RemoveLever() { _innerLever = nullptr; }

    /// The lever that lies in it, if one does, becomes such a one.
    void Initialize(const LeverModel& model);
    /// It slides here, unless it is to be here at once; nothing follows then.
    void PutLever(Lever& lever, bool isImmediate, engine::Reaction onComplete = {});

private:
    engine::Ref<Lever> _innerLever;
};

} // namespace Tinmoor2::MiniGames::LeverPuzzle
