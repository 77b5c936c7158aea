using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;

namespace Levels;

/// <param name="Size">The island's scale.</param>
/// <param name="Above">How far its middle lies above that of the screen.</param>
/// <param name="Clouds">The scale of the clouds at its foot.</param>
public readonly record struct IslandPlace(float Size, float Above, float Clouds)
{
    /// <summary>A place on the way to another one.</summary>
    public IslandPlace Toward(IslandPlace other, float share) =>
        new(float.Lerp(Size, other.Size, share), float.Lerp(Above, other.Above, share), float.Lerp(Clouds, other.Clouds, share));
}

/// <summary>The scenery behind the lobby's first page.</summary>
public sealed class ContentBlockBackgroundView(bool isDefault) : GameView, IContentBlockRTLAnimationView
{
    private const int FlyingItems = 5;
    private const float ItemSize = 200, FlightSeconds = 0.46f, Gap = 0.06f, Height = 300, LastScale = 0.35f;

    private const float GulpSeconds = 0.3f;

    /// <summary>How the island gives way under each.</summary>
    private static readonly Vector2 Gulp = new(1.025f, 0.97f);

    /// <summary>The places from which the goals fly in, relative to the hole: from both sides over the island, where nothing covers them.</summary>
    private static readonly Vector2[] StartPositions = [new(-780, -60), new(780, -60), new(-780, 90), new(780, 90), new(-780, -60)];

    public string ContentName { get; set; } = "";

    /// <summary>The look of the island, and of the sky that fits it.</summary>
    public IslandLook Look { get; init; } = IslandLook.Garden;

    public required SceneObject Island { get; init; }

    /// <summary>The clouds in front of the island's foot.</summary>
    public required SceneObject Clouds { get; init; }

    /// <summary>
    /// The area's first level, and the first one after its last. The island shows the things that the levels won so far have brought.
    /// </summary>
    public (int First, int Next) Levels
    {
        get;
        set
        {
            field = value;
            Lamps?.Show(WonPart);
            Gains.ForEach(gain =>
            {
                gain.IsThere = gain.IsWon(WonPart);
                gain.GoOn(WonPart);
            });
        }
    }

    /// <summary>Where the island is, and how large.</summary>
    public IslandPlace Place
    {
        get;
        set
        {
            field = value;
            (Island.Transform.LocalScale, Placing.RectOf(Island).AnchoredPosition) = (new(value.Size), new(0, value.Above));
            (Clouds.Transform.LocalScale, Placing.RectOf(Clouds).AnchoredPosition) = (new(value.Clouds), new(0, value.Above));
        }
    }

    public bool IsDefault => isDefault;

    private float WonPart => Levels.Next > Levels.First ? (float)(PlayerData.Progress - Levels.First) / (Levels.Next - Levels.First) : 0;
    private LevelLamps? Lamps => Island.GetInChildren<LevelLamps>();
    private List<AreaGain> Gains => Island.GetAllInChildren<AreaGain>(includeInactive: true);

    /// <summary>How many more levels must be won until something is built at this place.</summary>
    public int LevelsUntilBuilt(SceneObject place) =>
        Gains.Find(gain => gain.ComesTo(place)) is { } gain ? Levels.First + gain.LevelsOf(Levels.Next - Levels.First) - PlayerData.Progress : 0;

    public async Task PlayAnimationAsync(List<Sprite> goalSprites)
    {
        if (goalSprites.Count == 0)
            return;
        var flights = Enumerable.Range(0, FlyingItems)
            .Select(i => FlyToTarget(goalSprites[i % goalSprites.Count], StartPositions[i % StartPositions.Length], i * Gap))
            .ToArray();
        // The coins appear while the last parts are still falling into the hole, and whatever is built may take its time.
        await flights[0];
        Grow().Forget();
    }

    /// <summary>All that its levels bring stands there.</summary>
    public void Complete()
    {
        Lamps?.Show(1);
        Gains.ForEach(static gain => gain.IsThere = true);
    }

    /// <summary>Not every win is celebrated with flying goals.</summary>
    protected override void OnEnable() => Listen<LobbyReturnActionsEndSignal>(() => Grow().Forget());

    /// <summary>Shows the things that the last win has added.</summary>
    public async Task Grow()
    {
        Lamps?.GoOn(WonPart);
        Gains.ForEach(gain => gain.GoOn(WonPart));
        foreach (var gain in Gains.FindAll(gain => !gain.IsThere && gain.IsWon(WonPart)))
            await gain.Appear();
    }

    /// <summary>Lets a goal fly into the hole in the middle of the island.</summary>
    private async Task FlyToTarget(Sprite sprite, Vector2 start, float delay)
    {
        await Wait.Seconds(delay, SceneObject.Token);
        var hole = new Vector2(0, Place.Above + Place.Size * Nelvora.Game.Presentation.Theme.Island.HoleHeight);
        await SceneObject.Throw(sprite, ItemSize, hole + start, hole, Height, FlightSeconds, LastScale);
        GiveWay();
    }

    /// <summary>Something has fallen into the hole.</summary>
    public void GiveWay() => _ = PartMotion.Of(Island).Scale(1, GulpSeconds).From(Gulp).Ease(Ease.OutBack, 3);
}
