/*
 * Sets a light on or off, at creation by enableOnStart and later on request; with no light nothing
 * happens.
 */
#include "effects/LightSwitch.h"
#include "engine/graphics/Light.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(Vel::LightSwitch)

namespace Vel
{

void LightSwitch::Switch(bool turnOn)
{
    if (!_light) _light = GetComponent<engine::Light>();
    if (_light) _light->SetEnabled(turnOn);
}

} // namespace Vel
