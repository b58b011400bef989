#pragma once
#include "tests/support/TemporaryGame.h"

/// A game that is all menus: bag, chest, workbench, notes, documents, talk, verbs, saves and options. The framework
/// draws them, or they lie on canvases; the designers' table is the same. Each of its two scenes, "quay" and "inn", has
/// a box to open, a sailor to talk to, and a bell that counts in the variable 3 how often it rings.
class MenuGame : public TemporaryGame
{
public:
    bool isOnCanvas = false;
    std::string settings;                         ///< more fields of the `SettingsManager`, each with a comma behind it
    std::string transition = R"("fadeSpeed": 0)"; ///< of the menus

    /// With nothing of what was there before.
    void Begin();

private:
    void WriteMenus() const;
    void WriteScene(const std::string& name) const;
};
