using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>Things that come from the sides, one after the other, and fall into a hole below them, again and again.</summary>
internal sealed class FallingThings(RectTransform[] things) : Component, IEachFrame
{
    private const float Size = 190, SecondsBetween = 0.85f, Reach = 470, Rise = 420;

    public static SceneObject Of(ReadOnlySpan<string> icons)
    {
        var (all, places) = (Group(0, 0), new RectTransform[icons.Length]);
        for (var i = 0; i < icons.Length; i++)
        {
            var thing = Icon(icons[i], Size).At(0, 0).SceneObject;
            all.Add(thing);
            places[i] = Placing.RectOf(thing);
        }
        all.Add(new FallingThings(places));
        return all;
    }

    public void EachFrame()
    {
        var round = SecondsBetween * things.Length;
        var now = (float)(GameHost.Current.Clock.UnscaledNow % round);
        for (var i = 0; i < things.Length; i++)
            Place(things[i], (now / round + (float)i / things.Length) % 1, i % 2 == 0 ? -1 : 1);
    }

    /// <param name="thing">Moves.</param>
    /// <param name="way">How much of its way lies behind it, 0 to 1.</param>
    /// <param name="side">-1 comes from the left.</param>
    private static void Place(RectTransform thing, float way, int side)
    {
        // A bow through the air, then straight down.
        var bow = MathF.Min(way / 0.8f, 1);
        var fall = MathF.Max((way - 0.8f) / 0.2f, 0);
        thing.MotionOffset = new Vector2(side * Reach * (1 - bow), Rise * MathF.Sin(bow * MathF.PI * 0.82f + 0.3f) * 0.9f - 130 * fall * fall);
        thing.MotionScale = new Vector2(MathF.Min(way * 8, 1) * (1 - 0.85f * fall * fall));
        thing.MotionAngle = side * 300 * bow;
        thing.MotionAlpha = fall < 0.9f ? 1 : 0;
    }
}
