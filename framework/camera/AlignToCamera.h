#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"

namespace Vel
{

class _Camera;

/// Turns its object to a game camera, once.
class AlignToCamera : public engine::Component
{
    REFLECT(AlignToCamera, engine::Component, cameraToAlignTo, lockDistance, distanceToCamera, lockScale, scaleFactor,
            alignType)

public:
    enum class AlignType
    {
        YAxisOnly,
        CopyFullRotation
    };

    engine::Ref<_Camera> cameraToAlignTo;
    bool lockDistance = true;
    float distanceToCamera = 0;  ///< where it is moved to; 0 for where it is
    bool lockScale = false;      ///< looks as large at any distance
    engine::Vector2 scaleFactor; ///< of one unit of distance; zero until it is measured
    AlignType alignType = AlignType::YAxisOnly;

    void Align();
    void CalculateScale();

protected:
    void OnCreated() override { Align(); }

private:
    void KeepDistance();
};
ENUM_NAMES(AlignToCamera::AlignType, YAxisOnly, CopyFullRotation)

} // namespace Vel
