#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Vel
{
class Parallax2D;
}

/// Lets the layers of a place follow the player while the player is there. One of them is on the same object.
class ParallaxController : public engine::Component
{
    REFLECT(ParallaxController, engine::Component, sceneNumber, sceneArray)

public:
    int sceneNumber = 0;         ///< of the place
    std::vector<int> sceneArray; ///< the places in which the layer follows; every one when there are none

    /// The player is in this place, or in none.
    void SetTransform(bool inScene);
    /// Someone else is.
    void SetTransform(engine::Transform* target);
    void SetXOffset(float xOffset);
    void SetYOffset(float yOffset);

    /// What designers can call by name.
    template <class Visitor>
    static void VisitOperations(Visitor&& visit)
    {
        visit("SetTransform", static_cast<void (ParallaxController::*)(bool)>(&ParallaxController::SetTransform));
        visit("SetXOffset", &ParallaxController::SetXOffset);
        visit("SetYOffset", &ParallaxController::SetYOffset);
    }

protected:
    void OnStarted() override;

private:
    struct ParallaxStruct
    {
        std::vector<int> sceneArray;
        engine::Ref<Vel::Parallax2D> parallax;
    };

    inline static std::vector<ParallaxStruct> parallaxes; ///< of all controllers that have started
    engine::Ref<Vel::Parallax2D> parallax;
};
