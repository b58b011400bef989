/*
 * Enters a flat body in `shapes`, besides what `Body` does on creation.
 */
#include "engine/bodies/Body2D.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Shapes.h"

REGISTER_TYPE(engine::Body2D)

namespace engine
{

void Body2D::OnCreated()
{
    Body::OnCreated();
    shapes.Add(*this);
}

} // namespace engine
