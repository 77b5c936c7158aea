/*
 * Builds a gallery page that shows four things: a flow layout, a snapping pager, text in
 * perspective and an icon with a highlight. Create puts the component on a screen, and OnWake then
 * builds the three blocks and a key below them. Pages also stores the pager in _pages, which the
 * key uses when it is pressed.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Moving;
using Nelvora.Game.Screens.Widgets;
using UI;
using UI.LayoutUtilities;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Samples;

/// <summary>Words in rows, pages to swipe, letters on the ground, and a heart that glints.</summary>
internal sealed class PagesAndLettersPage : Component
{
    private ScrollSnap _pages = null!;

    [Sample("pagesAndLetters")]
    public static SceneObject Create() => Screen(NightSky()).With(new PagesAndLettersPage());

    protected override void OnWake()
    {
        SceneObject.Add(Words().Top(200)).Add(Pages().Top(600)).Add(Letters().Top(1100));
        SceneObject.Add(SamplePieces.Keys(("Page", () => _pages.SnapToPage(1, SnapSource.OpeningButton))));
    }

    private static SceneObject Words()
    {
        // The height of 272 fits three rows of 80 with two gaps of 16.
        var flow = Group(1000, 272);
        flow.Add(new DynamicFlowLayoutGroup { Spacing = 16, childAlignment = ChildAlignment.LowerCenter });
        // The tag grows with its word: "children" has 8 letters and gets 70 + 8 * 26 = 278.
        foreach (var word in "children flow into rows like words and the last row is full".Split(' '))
            flow.Add(Tag(word, 70 + word.Length * 26, Green, 80));
        return flow;
    }

    private SceneObject Pages()
    {
        // Three pages of 900 make 2700. Another page needs a wider group, and a new page width
        // must also reach the view and the ScrollSnap below.
        var content = Group(2700, 320, Page("Swipe me", Sky), Page("One page", Gold), Page("at a time", Cream));
        content.Add(new LayoutGroup { Flow = Flow.Row });
        var view = Card(Violet, 900, 320);
        view.Get<Image>()!.RaycastTarget = true;
        view.Add(new Mask { Radius = 40 });
        view.Add(content);
        // The inner Add hands back the ScrollView that the ScrollSnap needs, so the scroll view is
        // in place first.
        _pages = view.Add(new ScrollSnap(view.Add(new ScrollView { Content = (RectTransform)content.Transform, IsHorizontal = true }), 900));
        return view;
    }

    private static SceneObject Page(string text, Look look) => Card(look, 900, 320, Label(text, LargeInk, 800).At(0, 0));

    private static SceneObject Letters()
    {
        var flat = Label("On the ground", RibbonWords, 500).SceneObject;
        flat.Add(new TextPerspectiveEffect());
        // Wobbles by at most 6 to each side and axis, and moves through 20 table entries per unit
        // of clock time.
        flat.Add(new NoiseTransform { _frequency = 20, _amplitude = 6 });
        SceneObject heart = Icon("heart", 140);
        heart.Add(new SpriteSpecularHelper { lightUp = new Vector3(0, 1, -0.5f), lightRight = new Vector3(1, 0, 0.5f) });
        return SamplePieces.Wrapping(16, flat, heart);
    }
}
