#pragma once
#include "interaction/cursor/CursorIconBase.h"
#include "speech/ITranslatable.h"

namespace Vel
{

/// A verb: one of the things that the player can do with a hotspot.
class CursorIcon : public CursorIconBase, public ITranslatable
{
    REFLECT(CursorIcon, CursorIconBase, dontCycle, label, lineID, id)

public:
    bool dontCycle = false; ///< the player only gets it by choosing it
    std::string label = "Icon 1";
    int lineID = -1; ///< of the label's translations; -1 for none
    int id = 0;

    CursorIcon() { size = 0.04f; }
    /// With an ID that is none of these.
    explicit CursorIcon(const std::vector<int>& usedIDs);
    /// Another verb that looks the same.
    explicit CursorIcon(const CursorIcon& icon);

    void Copy(const CursorIcon& icon, bool includeTranslation);

    /// The named input that selects this verb.
    std::string GetButtonName() const;
    /// As the player reads it.
    std::string GetLabel(int languageNumber);
    /// For the language that the player has chosen.
    void UpdateLabel(int languageNumber);
    void ClearCache() override;

    std::string GetTranslatableString(int /*index*/) const override { return label; }
    int GetTranslationID(int /*index*/) const override { return lineID; }

private:
    std::string cachedLabel; ///< in the language of the player

    std::string Translate(int languageNumber) const;
};

} // namespace Vel
