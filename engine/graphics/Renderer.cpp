#include "engine/graphics/Renderer.h"
#include "engine/graphics/Renderers.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Renderer)

namespace engine
{

void Renderer::OnEnabled()
{
    FindSortingLayer();
    renderers.Add(*this);
}

} // namespace engine
