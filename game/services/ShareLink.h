#pragma once
#include "engine/scene/Component.h"
#include <string>

/// Shows a web page in the player's browser.
class ShareLink : public engine::Component
{
    REFLECT(ShareLink, engine::Component, Link)

public:
    std::string Link;

    void GoToLink() { GoToLink(Link); }
    static void GoToLink(const std::string& link);

    /// What designers can call by name.
    template <class Visitor>
    static void VisitOperations(Visitor&& visit)
    {
        visit("GoToLink", static_cast<void (ShareLink::*)()>(&ShareLink::GoToLink));
    }
};
