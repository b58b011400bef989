#include "navigation/NavigationEngine.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::NavigationEngine)

namespace Vel
{

std::vector<engine::Vector3> NavigationEngine::GetPointsArray(const engine::Vector3& /*startPosition*/,
                                                              const engine::Vector3& targetPosition,
                                                              const Char* /*character*/)
{
    return {targetPosition};
}

} // namespace Vel
