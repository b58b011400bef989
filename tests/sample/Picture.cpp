/*
 * Takes a snapshot of the running game as two maps, one of texts and one of numbers, keyed by an
 * object's path and a property, and lists where it departs from expected snapshots. Look() picks
 * the objects worth recording, hands each to Describe() and adds the walking target and the
 * camera's fade. Compare() works on the maps alone and needs no running game.
 */
#include "tests/sample/Picture.h"
#include "camera/MainCamera.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/canvas/Canvas.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/KickStarter.h"
#include "persistence/remember/RememberSound.h"
#include "sound/Soundtrack.h"
#include <algorithm>
#include <ranges>

using namespace Vel;

Picture Picture::Look()
{
    Picture picture;
    for (const engine::Transform* transform : engine::scenes.FindAll<engine::Transform>())
    {
        const engine::SceneObject& object = transform->Owner();
        const bool isOfMenu = object.GetComponentInParents<engine::Canvas>();
        // The counts include the transform: two components with an AudioSource are a sound and
        // nothing else, and one alone is an empty object.
        const bool ringsOut = object.GetComponents().size() == 2 && object.GetComponent<engine::AudioSource>();
        const bool fadesOut = object.GetParent() && object.GetParent()->GetComponent<Soundtrack>();
        const bool isPlace = object.GetComponents().size() == 1;
        if (!isOfMenu && !ringsOut && !fadesOut && !isPlace) picture.Describe(object);
    }

    const PlayerInteraction& interaction = *KickStarter::playerInteraction();
    const Hotspot* target = interaction.GetHotspotMovingTo();
    picture.texts["goes to"] = target ? target->Owner().name : "";
    picture.numbers["fade"] = KickStarter::mainCamera()->GetFadeAlpha();
    return picture;
}

void Picture::Describe(const engine::SceneObject& object)
{
    // A Cat inside Shore becomes Shore/Cat, with keys such as "Shore/Cat x". Objects with the same
    // path share their keys, and the later one overwrites the earlier.
    std::string name = object.name;
    for (const engine::SceneObject* parent = object.GetParent(); parent; parent = parent->GetParent())
        name = parent->name + "/" + name;

    const engine::Vector3 position = object.transform.GetPosition();
    numbers[name + " x"] = position.x;
    numbers[name + " y"] = position.y;
    numbers[name + " size"] = object.transform.GetLocalScale().x;
    if (const auto* sprite = object.GetComponent<engine::SpriteRenderer>())
    {
        texts[name + " sprite"] = (sprite->sprite ? sprite->sprite->name : "") + (sprite->flipX ? " mirrored" : "");
        numbers[name + " opacity"] = sprite->color.a;
        numbers[name + " order"] = sprite->order;
    }
    // Short sounds ring out with the program.
    const bool isKept = object.GetComponent<Soundtrack>() || object.GetComponent<RememberSound>();
    // A source that isn't playing gets neither key, so Compare() shows a stopped sound as
    // "nothing".
    const auto* source = isKept ? object.GetComponent<engine::AudioSource>() : nullptr;
    if (source && source->IsPlaying())
    {
        texts[name + " clip"] = source->GetClip()->name;
        // In seconds, at 44100 samples a second: 22050 samples give 0.5.
        numbers[name + " sample"] = source->GetSamplePosition() / 44100.0;
    }
    if (const auto* hotspot = object.GetComponent<Hotspot>()) texts[name + " hotspot"] = hotspot->IsOn() ? "on" : "off";
}

// Needs at least one expected picture, since front() and minmax() must have an element. The result
// is empty if everything agrees.
std::string Picture::Compare(std::span<const Picture> expected, double tolerance) const
{
    // Gathers the names from both sides, so that a thing missing on either is noticed. Only the
    // names of these copies are used, so it doesn't matter that insert() keeps the older value.
    std::map<std::string, std::string> allTexts = texts;
    std::map<std::string, double> allNumbers = numbers;
    for (const Picture& picture : expected)
    {
        allTexts.insert(picture.texts.begin(), picture.texts.end());
        allNumbers.insert(picture.numbers.begin(), picture.numbers.end());
    }

    std::string differences;
    const auto textOf = [](const Picture& picture, const std::string& name)
    { return picture.texts.contains(name) ? picture.texts.at(name) : "nothing"; };
    for (const auto& [name, ignored] : allTexts)
    {
        const std::string now = textOf(*this, name);
        // No text lies between two others, so it must equal one of the expected ones.
        const auto isSame = [&](const Picture& picture) { return textOf(picture, name) == now; };
        if (!std::ranges::any_of(expected, isSame))
            differences += "\n" + name + ": " + now + ", not " + textOf(expected.front(), name);
    }
    // Stands for a missing number. A thing at x = 3 in every expected picture but missing here
    // gives -1000, far below 3, and is reported. If one expected picture lacks it too, the range
    // from -1000 to 3 lets it be absent.
    constexpr double nowhere = -1000;
    const auto numberOf = [](const Picture& picture, const std::string& name)
    { return picture.numbers.contains(name) ? picture.numbers.at(name) : nowhere; };
    for (const auto& [name, ignored] : allNumbers)
    {
        const double now = numberOf(*this, name);
        const auto [least, most] = std::ranges::minmax(
            expected | std::views::transform([&](const Picture& picture) { return numberOf(picture, name); }));
        // With 2 and 2.5 expected and a tolerance of 0.1, 2.55 passes and 2.7 is reported.
        if (now < least - tolerance || now > most + tolerance)
            differences += "\n" + name + ": " + engine::ToText(now) + ", not " + engine::ToText(least) + " to " +
                           engine::ToText(most);
    }
    return differences;
}
