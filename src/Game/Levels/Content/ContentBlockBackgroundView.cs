using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;

namespace Levels;

/// <summary>The scenery behind the lobby's first page.</summary>
public sealed class ContentBlockBackgroundView(bool isDefault) : Component, IContentBlockRTLAnimationView
{
    private const int FlyingItems = 5;
    private const float ItemSize = 200, FlightSeconds = 0.55f, Gap = 0.06f, Height = 300, LastScale = 0.35f;

    private const float GulpSeconds = 0.3f;

    /// <summary>How the island gives way under each.</summary>
    private static readonly Vector2 Gulp = new(1.025f, 0.97f);

    /// <summary>From there they come, seen from the hole: over the island from both sides, where nothing covers them.</summary>
    private static readonly Vector2[] StartPositions = [new(-780, -60), new(780, -60), new(-780, 90), new(780, 90), new(-780, -60)];

    public string ContentName { get; set; } = "";

    /// <summary>Of its island, and of the sky that fits it.</summary>
    public IslandLook Look { get; init; } = IslandLook.Garden;

    public required SceneObject Island { get; init; }

    /// <summary>Above the screen's middle.</summary>
    public float HoleHeight { get; init; }
    public bool IsDefault => isDefault;

    public async Task PlayAnimationAsync(List<Sprite> goalSprites)
    {
        if (goalSprites.Count == 0)
            return;
        var flights = Enumerable.Range(0, FlyingItems).Select(i => FlyToTarget(goalSprites[i % goalSprites.Count], StartPositions[i % StartPositions.Length], i * Gap)).ToArray();
        await Task.WhenAll(flights);
    }

    /// <summary>Into the hole in the middle of the island.</summary>
    private async Task FlyToTarget(Sprite sprite, Vector2 start, float delay)
    {
        await Wait.Seconds(delay, SceneObject.Token);
        var hole = new Vector2(0, HoleHeight);
        await SceneObject.Throw(sprite, ItemSize, hole + start, hole, Height, FlightSeconds, LastScale);
        GiveWay();
    }

    /// <summary>Something has fallen into the hole.</summary>
    public void GiveWay() => _ = PartMotion.Of(Island).Scale(1, GulpSeconds).From(Gulp).Ease(Ease.OutBack, 3);
}
