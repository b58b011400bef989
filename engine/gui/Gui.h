#pragma once
#include "engine/graphics/Painter.h"
#include "engine/gui/GuiEvent.h"
#include "engine/gui/GuiSkin.h"
#include "engine/math/Matrix4.h"
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace engine
{

class DrawnText;
class Texture;

enum class TextureFit
{
    Stretch,
    KeepShape ///< as large as the place allows, in its middle
};

/// What components draw and ask in their `OnGui`, anew in each frame; nothing of it lasts. Places are in pixels from
/// the top left. The pass runs once for each event and then once to paint, so that a key or a click is seen exactly
/// once.
class Gui
{
public:
    // For what is drawn from here on. Each run begins with the values below; what a layout's content changes ends with
    // it.
    Color color = Color::White;
    int depth = 0; ///< what has less lies in front; with the same depth, what is drawn later does
    Matrix4 transform;

    /// For the next pass.
    void AddEvent(GuiEvent newEvent);
    /// Once in each frame, after the picture.
    void RunPass();
    /// Forgets everything, when the game ends.
    void Close() { *this = {}; }

    const GuiEvent& GetEvent() const { return event; }
    /// From a place in pixels from the bottom left, as the pointer of `input` has it.
    static GuiPoint FromScreen(Vector2 position);

    void DrawTexture(const Rect& place, const Texture* texture, TextureFit fit = TextureFit::Stretch);
    /// The part runs from 0 to 1, from the top left of the texture.
    void DrawTexturePart(const Rect& place, const Texture* texture, const Rect& part);
    void DrawLine(GuiPoint from, GuiPoint to, float width, bool isSmooth = true);

    /// The styles of the controls below that are given none. Changes last until another skin is set.
    GuiSkin& GetSkin();
    void SetSkin(GuiSkin* newSkin) { skin = newSkin; } ///< none for the default one

    void Label(const Rect& place, std::string_view text, const GuiStyle* style = nullptr);
    void Box(const Rect& place, std::string_view text = {}, const GuiStyle* style = nullptr);
    /// True when it was clicked: in the run for the pointer's release.
    bool Button(const Rect& place, std::string_view text, const GuiStyle* style = nullptr);

    // In a layout, controls find their places themselves: below each other in an area, a column and a window, side by
    // side in a row. Outside any, the whole picture is one.
    using Content = std::function<void()>;
    void Area(const Rect& place, const Content& content);
    void Column(const Content& content, const GuiStyle* style = nullptr);
    void Row(const Content& content, const GuiStyle* style = nullptr);
    void Label(std::string_view text, const GuiStyle* style = nullptr);
    bool Button(std::string_view text, const GuiStyle* style = nullptr);
    void Space(float pixels);

    /// Grows in height when the content needs it. Returns where it is now, which the next run should pass on.
    Rect Window(int id, Rect place, std::string_view title, const Content& content);
    /// Among a window's content: the player can drag the window by any place that is no control.
    void MakeWindowDraggable() { isWindowDraggable = true; }

private:
    static constexpr int noControl = -1;

    /// A rectangle to be painted when the run ends.
    struct Quad
    {
        int depth;
        const Texture* texture;
        std::shared_ptr<DrawnText> text; ///< whose texture it is
        std::array<PaintVertex, 4> corners;
        float magnification = 0;
    };

    /// A place that takes the pointer's presses. Controls are known by their number within the run.
    struct Control
    {
        int depth;
        Rect place;
        Matrix4 toPlace;

        bool IsAt(GuiPoint point) const;
    };

    struct Layout
    {
        Rect area;
        bool isRow = false;
        bool isEmpty = true;
        Vector2 used = {};
    };

    struct Drag
    {
        int window;
        Vector2 grip; ///< from the window's corner
    };

    std::vector<GuiEvent> events;
    GuiEvent event;
    GuiPoint pointer;
    bool isPointerHeld = false;
    Ref<GuiSkin> skin;
    Ref<GuiSkin> defaultSkin;

    std::vector<Quad> quads;
    std::vector<Layout> layouts;
    std::vector<Control> controls;        ///< of this run
    std::vector<Control> paintedControls; ///< what the player sees and aims at
    int target = noControl;               ///< under the pointer
    int pressed = noControl;
    std::optional<Drag> drag;
    bool isWindowDraggable = false;

    bool IsPainting() const { return event.kind == GuiEventKind::Paint; }
    void Run(GuiEvent newEvent);
    void Paint();
    int FindTarget() const;
    int AddControl(const Rect& place);
    bool IsFirstButton(GuiEventKind kind) const { return event.kind == kind && event.button == 0; }

    Quad& AddQuad(const Texture* texture, const std::array<Vector2, 4>& corners, const Rect& part = {0, 0, 1, 1});
    void DrawText(const Rect& place, std::string_view text, const GuiStyle& style);
    void DrawBackground(const Rect& place, const GuiStyle& style, const Color& tint = Color::White);
    void DrawControl(const Rect& place, std::string_view text, const GuiStyle& style, const Color& tint = Color::White);
    Vector2 RunContent(const Rect& area, bool isRow, const Content& content);
    void DrawGroup(bool isRow, const Content& content, const GuiStyle* style);
    void DrawBehind(std::size_t firstQuad, const Content& draw);
    Vector2 MeasureControl(std::string_view text, const GuiStyle& style);
    Rect GetFreePlace();
    Rect TakePlace(Vector2 size);
};

extern Gui gui;

} // namespace engine
