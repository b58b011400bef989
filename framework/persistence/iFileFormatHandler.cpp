/*
 * Converts the records of all scenes as one vector, through the same templates that serve single
 * records.
 */
#include "persistence/iFileFormatHandler.h"

namespace Vel
{

std::string iFileFormatHandler::SerializeAllRoomData(const std::vector<SingleLevelData>& rooms) const
{
    return SerializeObject(rooms);
}

std::optional<std::vector<SingleLevelData>> iFileFormatHandler::DeserializeAllRoomData(std::string_view text) const
{
    return DeserializeObject<std::vector<SingleLevelData>>(text);
}

} // namespace Vel
