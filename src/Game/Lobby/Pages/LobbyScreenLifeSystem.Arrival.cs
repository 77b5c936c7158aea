using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>The animation of the lobby when it comes into sight: the island grows, and the parts at the edges slide in from outside.</summary>
public sealed partial class LobbyScreenLifeSystem
{
    private const float ArrivalSeconds = 0.42f, IslandFrom = 0.75f, AsideShare = 0.85f;

    /// <summary>Parts farther from the middle than this come from the side.</summary>
    private const float Beside = 250;

    public override void Arrive()
    {
        PartMotion.Of(backgroundContainer).Scale(1, ArrivalSeconds).From(new Vector2(IslandFrom)).Ease(Ease.OutBack);
        // Hidden while it was outside, a part would appear there.
        foreach (var part in AllAround().Where(static part => !part.Active))
            Placing.RectOf(part).MotionOffset = Vector2.Zero;
        foreach (var (part, outside) in AroundIsland())
            PartMotion.Of(part).Offset(Vector2.Zero, ArrivalSeconds).From(outside).Ease(Ease.OutCubic);
    }

    private static Vector2 Window => GameHost.Current.Part<CanvasRenderer>().ScreenUnits;
    private static Vector2 BelowWindow => new(0, -Window.Y / 2);

    /// <summary>
    /// The visible parts, and where each one leaves the window. All move at the same pace, so that none runs
    /// into its neighbour or the strip of counters.
    /// </summary>
    private IEnumerable<(SceneObject Part, Vector2 Outside)> AroundIsland()
    {
        foreach (var part in AllAround().Where(static part => part.Active))
        {
            var place = SceneObject.MiddleOf(part);
            yield return (
                part,
                MathF.Abs(place.X) > Beside || place.Y > 0 ? new Vector2(MathF.CopySign(Window.X * AsideShare, place.X), 0) : BelowWindow);
        }
    }

    private List<SceneObject> AllAround()
    {
        List<SceneObject> parts = [.. widgets.Select(static widget => widget.SceneObject), playButton.SceneObject];
        foreach (var edge in _edges)
        {
            foreach (var part in edge)
                parts.Add(part);
        }
        return parts;
    }
}
