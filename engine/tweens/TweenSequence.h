#pragma once
#include "engine/tweens/Tween.h"
#include <vector>

namespace engine
{

/// Tweens and calls one after the other. `Play` starts it, as often as one likes; one without steps completes too.
///     sequence = std::make_shared<TweenSequence>();
///     sequence->Append(TweenAlpha(group, 0, 0.5f));
///     sequence->Append({this, &Field::ChangePictures});
///     sequence->Append(TweenAlpha(group, 1, 0.5f));
class TweenSequence : public Tween
{
public:
    /// From now on the tween runs in this sequence only. One whose target is gone is passed over.
    void Append(std::shared_ptr<Tween> tween);
    void Append(Reaction call);

    bool IsAwaitedIn(const SceneObject& part) const override;

protected:
    void Begin() override;
    double Advance(double seconds) override;

private:
    std::vector<std::shared_ptr<Tween>> steps;
    std::size_t current = 0;
    double currentStart = 0;
};

} // namespace engine
