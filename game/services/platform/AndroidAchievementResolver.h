#pragma once
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace Systems::Platforms
{

/// Knows under which IDs the store has the game's achievements: from the text "games-ids", which the store supplies.
class AndroidAchievementResolver
{
public:
    AndroidAchievementResolver();

    /// Empty when the store doesn't know it.
    std::string GetAchievementIdByName(std::string_view achievementName) const;
    /// Whether the element is for this achievement. The store's name counts from its second letter on, as the game may
    /// write the first one otherwise.
    static bool IsAchievementConformName(const pugi::xml_node& xElement, std::string_view achievementName);

private:
    static constexpr const char* AchievementsDocumentName = "games-ids";
    static constexpr const char* ResourcesElementName = "resources";
    static constexpr std::string_view AchievementPrefix = "achievement";
    static constexpr char UnderscoreCharacter = '_';
    static constexpr std::size_t NameIndexOffset = 2;

    pugi::xml_document document;
    std::vector<pugi::xml_node> _achievementsList; ///< in the document's order
};

} // namespace Systems::Platforms
