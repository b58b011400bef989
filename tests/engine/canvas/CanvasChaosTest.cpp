/*
 * Drives a canvas full of controls with random touches, mouse moves, typed text and keys, while a
 * component on the controls answers every callback it hears with a random change to the same
 * canvas. The test builds the canvas and stores it in root, which the component's static functions
 * then read. Input leads to callbacks, callbacks rearrange objects, and the next frame has to cope
 * with the result. There is no expectation in it: it passes when all frames of all seeds run to
 * their end.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Toggle.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "tests/support/CanvasFixture.h"

using namespace engine;

namespace
{

SceneObject* root = nullptr;

/// Does something to the canvas, or to itself, whenever it hears of anything.
class Gremlin : public Component,
                public PointerEnterHandler,
                public PointerExitHandler,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerClickHandler,
                public DragHandler,
                public SelectHandler,
                public DeselectHandler
{
    REFLECT(Gremlin, Component)

public:
    void OnPointerEnter(PointerEvent&) override { Act(); }
    void OnPointerExit(PointerEvent&) override { Act(); }
    void OnPointerDown(PointerEvent&) override { Act(); }
    void OnPointerUp(PointerEvent&) override { Act(); }
    void OnPointerClick(PointerEvent&) override { Act(); }
    void OnDrag(PointerEvent&) override { Act(); }
    void OnSelect() override { Act(); }
    void OnDeselect() override { Act(); }

    // Static, because the change may destroy the very object whose handler is running, so nothing
    // here may need it afterwards.
    static void Act()
    {
        const std::vector<RectTransform*> all = root->GetComponentsInChildren<RectTransform>(true);
        SceneObject& one = all[engine::random.Range(0, static_cast<int>(all.size()))]->Owner();
        SceneObject& other = all[engine::random.Range(0, static_cast<int>(all.size()))]->Owner();
        // The canvas is spared as a target, since the test and later calls go on using root. It
        // can still be picked as other and so get objects as its children.
        if (&one == root) return AddControl();

        switch (engine::random.Range(0, 8))
        {
        case 0: return DestroyNow(&one);
        case 1: return Destroy(&one);
        case 2: return one.SetActive(!one.IsActiveSelf());
        case 3: return one.SetParent(&other, engine::random.Range(0, 2) == 0);
        case 4: return EventSystem::GetCurrent() ? EventSystem::GetCurrent()->SetSelected(&one) : void();
        case 5: return one.SetSiblingIndex(engine::random.Range(0, 5));
        case 6:
            // Counted before copying, so a copy with many parts can take the total beyond 150.
            // From then on nothing is added until some objects are gone.
            if (all.size() < 150) scenes.Instantiate(one, root);
            return;
        default: return AddControl();
        }
    }

    static void AddControl()
    {
        if (root->GetComponentsInChildren<RectTransform>(true).size() > 150) return;

        const Vector2 place(engine::random.Range(-500.0f, 500.0f), engine::random.Range(-300.0f, 300.0f)),
            size(200, 60);
        Component* control = nullptr;
        switch (engine::random.Range(0, 6))
        {
        case 0: control = &Controls::AddButton(*root, place, size, "Button"); break;
        case 1: control = &Controls::AddToggle(*root, place, size, "Toggle"); break;
        case 2: control = &Controls::AddSlider(*root, place, size); break;
        case 3: control = &Controls::AddDropdown(*root, place, size, {"A", "B", "C"}); break;
        case 4: control = &Controls::AddInputField(*root, place, size, "Hint"); break;
        default: control = &Controls::AddScrollArea(*root, place, {200, 200}, 500); break;
        }
        control->Owner().AddComponent<Gremlin>();
    }
};

} // namespace

REGISTER_TYPE(Gremlin)

/// Whatever a handler does, the next event finds everything in order. CANVAS_SEEDS=1000 in the environment makes it
/// long.
TEST(CanvasChaosTest, HandlersMayDoAnything)
{
    const char* wanted = std::getenv("CANVAS_SEEDS");
    const int seeds = wanted ? std::atoi(wanted) : 10;
    for (int seed = 0; seed < seeds; seed++)
    {
        SCOPED_TRACE(seed);
        TemporaryGame game;
        // The choices below draw from this generator, so the seed that SCOPED_TRACE prints is
        // enough to repeat a run.
        engine::random.Seed(seed);
        root = &scenes.CreateObject("Canvas").AddComponent<Canvas>().Owner();
        scenes.CreateObject("EventSystem").AddComponent<EventSystem>();
        for (int i = 0; i < 12; i++)
            Gremlin::AddControl();

        Vector2 place(640, 360);
        for (int frame = 0; frame < 300; frame++)
        {
            place = {std::clamp(place.x + engine::random.Range(-150.0f, 150.0f), 0.0f, 1279.0f),
                     std::clamp(place.y + engine::random.Range(-150.0f, 150.0f), 0.0f, 719.0f)};
            // Both fingers share one place, and the phases come in no particular order: a finger
            // may end without having begun, or begin twice.
            const int finger = engine::random.Range(0, 2);
            switch (engine::random.Range(0, 7))
            {
            case 0:
            case 1: input.Report(TouchReport{finger, TouchPhase::Began, place}); break;
            case 2: input.Report(TouchReport{finger, TouchPhase::Moved, place}); break;
            case 3: input.Report(TouchReport{finger, TouchPhase::Ended, place}); break;
            case 4: input.Report(PointerMove{place}); break;
            case 5: input.Report(TypedText{"x"}); break;
            default:
                // The key is drawn anew for the release, so a press of Return may be followed by a
                // release of Down.
                for (const float value : {1.0f, 0.0f})
                    input.Report(ControlChange{engine::random.Range(0, 2) ? Control::Return : Control::Down, value});
            }
            game.RunFrame();
            // Frames 0, 20 and so on up to 280 try to add a control, so a canvas that has
            // destroyed its own gets new ones to act.
            if (frame % 20 == 0) Gremlin::AddControl();
        }
    }
}
