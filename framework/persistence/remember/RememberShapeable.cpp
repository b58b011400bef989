/*
 * Saves the active key and its value for each shape group as two parallel lists and sets them
 * again by position on load.
 */
#include "persistence/remember/RememberShapeable.h"
#include "effects/Shapeable.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ShapeableData)
REGISTER_TYPE(Vel::RememberShapeable)

namespace Vel
{

bool RememberShapeable::Fill(ShapeableData& data)
{
    std::vector<int> keyIDs;
    std::vector<float> values;
    // Without a Shapeable both lists stay empty, and Fill still returns true.
    if (const auto* shapeable = GetComponent<Shapeable>())
    {
        for (const ShapeGroup& group : shapeable->shapeGroups)
        {
            keyIDs.push_back(group.GetActiveKeyID());
            values.push_back(group.GetActiveKeyValue());
        }
    }
    data._activeKeyIDs = ArrayToString(keyIDs);
    data._values = ArrayToString(values);
    return true;
}

void RememberShapeable::Apply(const ShapeableData& data)
{
    auto* shapeable = GetComponent<Shapeable>();
    if (!shapeable) return;

    const std::vector<int> keyIDs = StringToIntArray(data._activeKeyIDs);
    const std::vector<float> values = StringToFloatArray(data._values);
    // The shortest of the three bounds the loop. With three keys, three values and two groups, the
    // third pair is ignored; groups beyond the record keep their state.
    const std::size_t count = std::min({keyIDs.size(), values.size(), shapeable->shapeGroups.size()});
    for (std::size_t index = 0; index < count; ++index)
        shapeable->shapeGroups[index].SetActive(keyIDs[index], values[index], 0, MoveMethod::Linear, {});
}

} // namespace Vel
