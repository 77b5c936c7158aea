/*
 * Lays a card with two icons and a slogan along the lower edge; OnWake then gives its canvas an
 * order of its own in the popups' layer. LocalAdNetwork creates the banner and switches it on and
 * off.
 */
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>A strip at the lower edge of the screen.</summary>
public sealed class AdBanner : Component
{
    private const int AboveScreens = 97;

    public AdBanner() =>
        Screen(
            Card(Sky, 1000, 130, Icon("duck", 100).Left(24), Label("What fits, falls in", Ink, 700).At(0, 0), Icon("donut", 100).Right(24)).Bottom(0))
            .With(this);

    [Sample("videoBanner")]
    public static SceneObject Sample() => Screen(DaySky(), new AdBanner());

    protected override void OnWake()
    {
        var canvas = SceneObject.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.PopupsContainer;
        canvas.Order = AboveScreens;
    }
}
