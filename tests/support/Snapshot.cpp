/*
 * Flattens the state of the open scenes, the options and a newly written saved game into a map
 * from dotted places to texts, and compares such maps. Components, options and saved records go
 * down the same recursion through `Add` and `AddFields`, led by their reflected types, until a
 * text, a number or a reference is left to store. Comparing visits the places of all sides
 * together and forgives small differences in numbers, but none in the words around them. `Take`
 * reads the scenes and options before it saves, as saving can run frames and so change them.
 */
#include "tests/support/Snapshot.h"
#include "engine/app/Application.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/formats/RecordValues.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Asset.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include <cmath>
#include <regex>

using engine::Kind;

namespace
{

constexpr double usualTolerance = 0.02;

/// Two runs may end a hair's breadth apart.
bool AreAlike(const std::string& one, const std::string& other, double tolerance)
{
    // A number takes its sign, fraction and exponent with it, so "-1.5e-7" is compared as one
    // value and not as pieces.
    static const std::regex number(R"(-?\d+(\.\d+)?(e-?\d+)?)");
    if (one == other) return true;
    // With each number replaced by 0, only the wording is left: "3 left" and "4 left" go on to the
    // comparison of numbers, while "3 left" and "3 right" differ here already.
    if (std::regex_replace(one, number, "0") != std::regex_replace(other, number, "0")) return false;

    const auto isNear = [=](const std::smatch& a, const std::smatch& b)
    {
        const double first = std::stod(a.str()), second = std::stod(b.str());
        // Up to a size of 1000 the tolerance counts as it is, and beyond that it grows with the
        // first number: with 0.02, values near 44100 may lie almost 0.882 apart.
        return std::abs(first - second) < tolerance * std::max(1.0, std::abs(first) / 1000); // also of sound samples
    };
    return std::equal(std::sregex_iterator(one.begin(), one.end(), number), std::sregex_iterator(),
                      std::sregex_iterator(other.begin(), other.end(), number), isNear);
}

std::string NameOfTarget(const engine::Object* target)
{
    // A component is told by the object it belongs to, so references to two components of one
    // object read the same.
    if (const auto* component = engine::Cast<engine::Component>(target)) return component->Owner().name;
    return target ? target->GetName() : "none";
}

} // namespace

Snapshot Snapshot::Take()
{
    Snapshot snapshot;
    snapshot.AddScenes();
    const auto& options = Vel::KickStarter::options()->optionsData;
    snapshot.Add("options", &options, engine::FieldTypeOf<Vel::OptionsData>());
    snapshot.AddSavedGame();
    return snapshot;
}

Snapshot Snapshot::TakeSavedGame()
{
    Snapshot snapshot;
    snapshot.AddSavedGame();
    return snapshot;
}

// A place that isn't there reads as the text "nothing", so an entry that one side lacks shows up
// as a difference.
std::string Snapshot::ValueOf(const std::string& place) const
{
    const auto found = values.find(place);
    return found == values.end() ? "nothing" : found->second;
}

std::string Snapshot::Compare(const Snapshot& other) const
{
    return Compare({&other, 1}, usualTolerance);
}

std::string Snapshot::CompareChanges(const Snapshot& before, const Snapshot& other) const
{
    Snapshot mine = *this, others = other;
    // Both copies lose the places where this snapshot is like `before`. `ValueOf` reads this
    // snapshot for either copy, so a place that changed in `other` alone is dropped as well. The
    // values are read from the untouched original while the copies shrink.
    const auto isAsBefore = [&](const auto& entry)
    { return AreAlike(before.ValueOf(entry.first), ValueOf(entry.first), usualTolerance); };
    std::erase_if(mine.values, isAsBefore);
    std::erase_if(others.values, isAsBefore);
    return mine.Compare(others);
}

// At least one snapshot has to be expected, since the first is quoted in the differences. Each
// place is judged by itself: one may match the first snapshot and the next place the second.
std::string Snapshot::Compare(std::span<const Snapshot> expected, double tolerance) const
{
    std::string text;
    // Only the keys of this map are used. It joins the places of all snapshots, so entries that
    // are missing here are reported too.
    std::map<std::string, std::string> places = values;
    for (const Snapshot& snapshot : expected)
        places.insert(snapshot.values.begin(), snapshot.values.end());
    for (const auto& [place, ignored] : places)
    {
        const std::string mine = ValueOf(place);
        const auto isAlike = [&](const Snapshot& other) { return AreAlike(mine, other.ValueOf(place), tolerance); };
        if (!std::ranges::any_of(expected, isAlike))
            text += "  " + place + ": " + mine + " / " + expected.front().ValueOf(place) + "\n";
    }
    return text;
}

// --- Scenes ---

void Snapshot::AddScenes()
{
    std::map<std::string, int> counts;
    for (engine::Transform* transform : engine::scenes.FindAll<engine::Transform>(true))
    {
        const engine::SceneObject& object = transform->Owner();
        // Objects of the same name are numbered in the order in which they are found: the first
        // "Box" stays "Box", the second becomes "Box 2". Two runs match only if they find them in
        // the same order.
        const int count = ++counts[object.name];
        const std::string place = object.name + (count == 1 ? "" : " " + std::to_string(count));
        values[place] = object.IsActive() ? "active" : "inactive";
        values[place + ".layer"] = engine::layers.GetName(object.layer);
        values[place + ".parent"] = NameOfTarget(object.GetParent());
        for (const auto& component : object.GetComponents())
            AddFields(place + "." + std::string(component->GetType().GetShortName()), component.get(),
                      component->GetType());
    }
}

void Snapshot::AddFields(const std::string& place, const void* record, const engine::Type& type)
{
    for (const engine::Field& field : type.GetFields())
    {
        if (field.name != "actions") Add(place + "." + std::string(field.name), field.In(record), *field.type);
    }
}

// Lists, values and owned records store nothing themselves but lengthen the place and go deeper: a
// list "sizes" of two numbers ends up as "sizes.0" and "sizes.1". An empty list or an absent
// record therefore leaves no entry.
void Snapshot::Add(const std::string& place, const void* value, const engine::FieldType& type)
{
    switch (type.kind)
    {
    case Kind::Text: AddText(place, *static_cast<const std::string*>(value)); break;
    case Kind::Value: AddFields(place, value, type.type()); break;
    case Kind::List:
        for (std::size_t index = 0; index < type.count(value); ++index)
            Add(place + "." + std::to_string(index), type.at(const_cast<void*>(value), index), *type.element);
        break;
    case Kind::Owned:
        // The record's own type is asked, not the declared one, so the fields of a derived type
        // are included.
        if (const auto record = type.getOwned(value)) AddFields(place, record.get(), record->GetType());
        break;
    case Kind::Reference: values[place] = NameOfTarget(static_cast<const engine::RefBase*>(value)->GetObject()); break;
    default: values[place] = engine::NumberToText(value, type); break;
    }
}

/// Records of objects are texts in the saved game, with a field after each comma.
void Snapshot::AddText(const std::string& place, const std::string& text)
{
    // Fifteen or more digits in a row are taken for a moment, which differs from run to run, and
    // become "now". Shorter numbers stay and are compared.
    static const std::regex momentOfDay(R"(\d{15,})");
    if (!text.starts_with('{'))
    {
        values[place] = std::regex_replace(text, momentOfDay, "now");
        return;
    }
    // The name of a field ends at its first quotation mark, so the piece `b":2}` is stored under
    // ".b". The first piece still has its opening brace before that mark.
    for (const std::string& field : engine::Split(text, ",\""))
        values[place + "." + field.substr(0, field.find('"'))] = field;
}

// --- The saved game ---

void Snapshot::AddSavedGame()
{
    using Vel::SaveSystem;

    // An earlier save has to go first, or the loop below would take it for the new one and stop
    // before that is written.
    if (SaveSystem::DoesSaveExist(slot)) SaveSystem::DeleteSave(slot);
    SaveSystem::SaveGame(slot, true, "Snapshot");
    // The file may come some frames later, so up to ten are run, each with a length of zero to
    // keep the clock where it is.
    for (int frame = 0; frame < 10 && !SaveSystem::DoesSaveExist(slot); ++frame)
        engine::Application::GetCurrent()->RunFrame(0);
    const Vel::SaveFile* file = Vel::KickStarter::saveSystem()->GetSaveFile(slot);
    std::error_code error;
    const std::string text = file ? engine::ReadFile(file->fileName, error).value_or("") : "";
    const auto game = SaveSystem::ExtractMainData(text);
    auto rooms = SaveSystem::ExtractSceneData(text);
    if (!game || !rooms)
    {
        values["saved game"] = "can't be read";
        return;
    }

    Add("saved", &*game, engine::FieldTypeOf<Vel::SaveData>());
    for (Vel::SingleLevelData& room : *rooms)
    {
        // By the object's number, since others may have come or gone
        const std::string place = "saved " + room.sceneName;
        // Taking the records out of the room empties its list, so that `Add` below doesn't store
        // them a second time by their index.
        for (const Vel::ScriptData& record : std::exchange(room.allScriptData, {}))
        {
            const std::string type = record.data.substr(0, record.data.find(','));
            AddText(place + "." + std::to_string(record.objectID) + " " + type, record.data);
        }
        // `Add` names list entries by index, so sorting by number makes the places independent of
        // the order in which the objects were saved.
        std::ranges::sort(room.allTransformData, {}, &Vel::TransformData::objectID);
        Add(place, &room, engine::FieldTypeOf<Vel::SingleLevelData>());
    }
    std::erase_if(values, [](const auto& entry) { return entry.first.find("TimeSamples") != std::string::npos; });
}
