/*
 * Estimates the rest of a character's walk by adding up the stretches between nodes, starting from
 * where it stands now.
 */
#include "actions/character/WalkingTime.h"
#include "characters/Char.h"
#include "navigation/Paths.h"

namespace Vel
{

float GetWalkingTime(const Char& character)
{
    const Paths* path = character.GetPath();
    const float speed = character.isRunning ? character.runSpeedScale : character.walkSpeedScale;
    // A speed of 0 would divide by zero below, so it counts as no walk.
    if (!path || speed <= 0) return 0;

    const int step = path->pathType == Vel_PathType::ReverseOnly ? -1 : 1;
    engine::Vector3 place = character.GetTransform().GetPosition();
    float time = 0;
    // At speed 2 with a pause of 1, stretches of 4 and 6 take 3 + 4 = 7 seconds; the last node's
    // pause counts too.
    for (int node = character.GetTargetNode(); node >= 0 && node < std::ssize(path->nodes); node += step)
    {
        time += Distance(place, path->nodes[node]) / speed + path->nodePause;
        place = path->nodes[node];
    }
    return time;
}

} // namespace Vel
