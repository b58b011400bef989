/*
 * Reads the store's achievement list once, on construction, and looks up IDs in it by the game's
 * names. The constructor parses the XML and gathers the elements below "resources" into a flat
 * list. Each lookup walks that list and returns the text of the first element whose first
 * attribute fits the name.
 */
#include "game/services/platform/AndroidAchievementResolver.h"
#include "engine/core/Log.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextAsset.h"
#include <algorithm>

namespace Systems::Platforms
{

AndroidAchievementResolver::AndroidAchievementResolver()
{
    const auto* text = engine::resources.Load<engine::TextAsset>(AchievementsDocumentName);
    // Without the text the list stays empty, and each lookup gives an empty ID.
    if (!text) return;

    const pugi::xml_parse_result result = document.load_buffer(text->text.data(), text->text.size());
    if (!result)
    {
        engine::LogError(std::string("The achievements in 'games-ids' can't be read: ") + result.description());
        return;
    }
    struct Collector : pugi::xml_tree_walker
    {
        std::vector<pugi::xml_node> elements;
        bool for_each(pugi::xml_node& node) override
        {
            if (node.type() == pugi::node_element) elements.push_back(node);
            // Returning true keeps the walk going; false would end it at this node.
            return true;
        }
    } collector;
    // If there is no such element, pugixml gives a null node, and walking that collects nothing.
    document.child(ResourcesElementName).traverse(collector);
    // The nodes are handles into `document`, so they are of use only as long as it lives.
    _achievementsList = std::move(collector.elements);
}

std::string AndroidAchievementResolver::GetAchievementIdByName(std::string_view achievementName) const
{
    const auto found = std::ranges::find_if(_achievementsList, [&](const pugi::xml_node& element)
                                            { return IsAchievementConformName(element, achievementName); });
    return found == _achievementsList.end() ? std::string() : found->text().get();
}

bool AndroidAchievementResolver::IsAchievementConformName(const pugi::xml_node& xElement,
                                                          std::string_view achievementName)
{
    const std::string_view value = xElement.first_attribute().value();
    if (value.find(AchievementPrefix) == std::string_view::npos) return false;

    const std::size_t underscore = value.find(UnderscoreCharacter);
    const std::size_t start = underscore == std::string_view::npos ? 1 : underscore + NameIndexOffset;
    // For "achievement_winner" the underscore is at 11, so start is 13 and "inner" is sought in
    // the game's name: "Winner" fits, and so does "BigWinner". The size check matters for
    // "achievement_w", where nothing is left: an empty text would be found in every name.
    return start < value.size() && achievementName.find(value.substr(start)) != std::string_view::npos;
}

} // namespace Systems::Platforms
