using Levels;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>The island gets smaller when icons stand beside it, and larger when they have gone.</summary>
/// <param name="scenery">What the island belongs to.</param>
/// <param name="icons">The places of the icons.</param>
internal sealed class RoomForIcons(SceneObject scenery, params SceneObject[] icons) : Component, IEachFrame
{
    /// <summary>That many icons end above the island.</summary>
    private const int MostAbove = 3;

    /// <summary>The share of the way that it goes in a second.</summary>
    private const float Speed = 6;

    private static readonly IslandPlace Alone = new(1.25f, 172, 1.25f), Below = new(1.08f, 90, 1.08f), Between = new(0.83f, 175, 0.76f);

    public void EachFrame()
    {
        if (scenery.GetInChildren<ContentBlockBackgroundView>() is not { } view)
            return;
        var count = icons.Max(static place => place.Get<IconColumn>()?.Count ?? 0);
        var goal = count > MostAbove ? Between : count > 0 ? Below : Alone;
        if (view.Place != goal)
            view.Place = MathF.Abs(view.Place.Above - goal.Above) < 0.1f
                ? goal : view.Place.Toward(goal, MathF.Min(GameHost.Current.Clock.UnscaledDelta * Speed, 1));
    }
}
