/*
 * Makes the plain material at the first call and shares it afterwards.
 */
#include "engine/graphics/Material.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Material)

namespace engine
{

Material& Material::GetPlain()
{
    static Material plain;
    plain.name = "Plain";
    return plain;
}

} // namespace engine
