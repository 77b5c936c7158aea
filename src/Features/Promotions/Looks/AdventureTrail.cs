using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Promotions.Looks;

/// <summary>A way with a station for each task and a chest at its end: with every prize the bear goes on to the next one.</summary>
internal sealed class AdventureTrail : Component
{
    /// <summary>The course of the path in the picture behind it.</summary>
    private const float WayStart = -200, WayLength = 510, Ground = 80, Wave = 14;

    /// <summary>The first station leaves room for the explanation's button.</summary>
    private const float Start = -110, Length = 400;

    private const float Stone = 64, Chest = 195, Bear = 190, SecondsToNext = 0.9f;

    private readonly SceneObject _stations = Group(0, 0).Fill(), _bear = PromotionPanel.Standing(Figure("bearStanding", Bear, 0.4f), Bear, 0, 0);
    private Vector2? _place;

    public AdventureTrail() => Land(PromotionPanel.HeaderHeight, _stations, _bear, Twinkles(700, 200)).With(this);

    public static SceneObject Land(float height, params ReadOnlySpan<SceneObject> parts) => SceneHeader("adventureTrail", height, below: 80, parts);

    /// <param name="reached">The number of stations that the bear has passed.</param>
    public void Show(int reached, int stations)
    {
        while (_stations.ChildCount > 0)
            _stations.Child(0).DestroyNow();
        for (var station = 0; station < stations; station++)
        {
            var (x, y) = PlaceOf(station, stations);
            _stations.Add((station <= reached ? Icon("raceStone", Stone) : FutureIcon("raceStone", Stone)).SceneObject.Bottom(y - Stone / 2, x));
        }
        var (endX, endY) = PlaceOf(stations, stations);
        _stations.Add(Icon("chest", Chest).SceneObject.Bottom(endY - Chest * 0.2f, endX));
        GoTo(PlaceOf(reached, stations));
    }

    private static (float X, float Y) PlaceOf(int station, int stations)
    {
        var x = Start + Length * station / Math.Max(stations, 1);
        return (x, Ground + Wave * MathF.Sin(MathF.Tau * (x - WayStart) / WayLength));
    }

    private void GoTo((float X, float Y) station)
    {
        var place = new Vector2(station.X, station.Y);
        _bear.Bottom(place.Y, place.X);
        if (_place is { } before && before != place)
            PartMotion.Of(_bear).Offset(Vector2.Zero, SecondsToNext).From(before - place).Ease(Ease.InOutSine);
        _place = place;
    }
}
