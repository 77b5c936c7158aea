/*
 * Decides whether a player who is about to lose a level is warned of a fall on the track, and
 * supplies what the warning shows. GenericProgressStakes.CanFall is the shared rule: the
 * controller applies it to the last state a signal brought, the achievement to data it asks the
 * progress service for at each call. GenericProgressWarnings puts several controllers behind one
 * interface and speaks for the first that wants to display. BundledWarning builds the picture and
 * text from a theme's bundle entry.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.Fail;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.OfflineMode;
using RemoteContent;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Warns on the fail screen when the next lost level makes the player fall.</summary>
public sealed class GenericProgressAreYouSureController : IGenericProgressAreYouSureController
{
    private readonly Listeners _signals = new();
    private readonly string id;
    private readonly GenericProgressConfig? config;
    private readonly GenericProgressLiveOpViewController _viewController;
    /// <summary>
    /// Null until the first update for this id arrives; CanFall refuses a null state, so there is
    /// no warning before that.
    /// </summary>
    private GenericProgressStateData? state;
    private AreYouSureAssets? _assets;

    public GenericProgressAreYouSureController(string id, GenericProgressConfig? config, GenericProgressLiveOpViewController viewController)
    {
        this.id = id;
        this.config = config;
        _viewController = viewController;
        _signals.Listen<GenericProgressDataUpdatedSignal>(OnDataUpdated);
    }

    /// <summary>
    /// Exactly one life must be left: with two, the next loss costs a life but no height. Missing
    /// life data doesn't match either.
    /// </summary>
    public bool ShouldDisplay => GenericProgressStakes.CanFall(config, state) && GenericProgressLifeData.Of(state) is { LifeItem: 1 };

    /// <summary>
    /// Returns before the load has ended; until then GetAreYouSureAssets gives null.
    /// </summary>
    public void LoadAsset() => Load().Forget();
    public AreYouSureAssets? GetAreYouSureAssets() => _assets;
    public void Activate() => SignalBus.Get<GenericProgressAreYouSurePopupShownSignal>().Invoke(id);

    /// <summary>Ends the warnings.</summary>
    public void Deinitialize()
    {
        _signals.End();
        _assets = null;
        state = null;
    }

    private async Task Load() => _assets = await _viewController.GetAreYouSureAssets();

    private void OnDataUpdated(GenericProgressStateData? updated)
    {
        // The signal isn't bound to one track, so updates for other ids are dropped. A null update
        // has no id and leaves the last state in place.
        if (updated?.EventId == id)
            state = updated;
    }
}

/// <summary>Speaks on the fail screen for whichever track there is.</summary>
public sealed class GenericProgressWarnings : IGenericProgressAreYouSureController
{
    private readonly List<GenericProgressAreYouSureController> _tracks = [];
    private GenericProgressAreYouSureController? _chosen;

    /// <summary>
    /// Each read chooses anew, in the order of adding, and stores the choice that Activate and
    /// GetAreYouSureAssets use, so read this before them. If only the second of two tracks is on
    /// its last life, the second is chosen; if none is, both calls do nothing or give null.
    /// </summary>
    public bool ShouldDisplay => (_chosen = _tracks.Find(static track => track.ShouldDisplay)) != null;

    public void Activate() => _chosen?.Activate();
    public AreYouSureAssets? GetAreYouSureAssets() => _chosen?.GetAreYouSureAssets();
    public void Add(GenericProgressAreYouSureController track) => _tracks.Add(track);

    public void Remove(GenericProgressAreYouSureController track)
    {
        track.Deinitialize();
        _tracks.Remove(track);
    }
}

/// <summary>Stands in a theme's bundle: its text "description", and a picture of the game.</summary>
public sealed class BundledWarning : IBundledKind
{
    public Type Type => typeof(AreYouSureAssets);

    /// <summary>
    /// Both the text and the picture name are required, otherwise the result is null. The entry's
    /// own picture comes before the theme's picture of that name.
    /// </summary>
    public object? Make(string name, BundleEntry entry) =>
        entry.Texts?.GetValueOrDefault("description") is { } description && entry.Pictures?.GetValueOrDefault("sprite") is { } picture
            ? new AreYouSureAssets(entry.FindPicture(picture) ?? Picture(picture), description)
            : null;
}

/// <summary>Shows the lives that are left on the track to a player who wants to give up a level.</summary>
public sealed class GenericProgressAreYouSureAchievement(
    string id, GenericProgressLiveOpData data, IAsset contentAsset, IGenericProgressService progress, IOfflineService offline)
    : IAreYouSureAchievement
{
    public string Type { get; } = data.EventType ?? "";
    public string SubType { get; } = data.EventSubType ?? "";
    public int Amount => 1;
    public IAsset ContentAsset => contentAsset;
    public global::Nelvora.Engine.Scenes.SceneObject? ContentPrefab { get; set; }
    /// <summary>
    /// Built at each read, so the number follows the present state; a missing track or missing life
    /// data counts as 0.
    /// </summary>
    public IAreYouSureContentItemData ContentData =>
        new GenericProgressAreYouSureContentItemData(GenericProgressLifeData.Of(progress.GetData(id)?.State)?.LifeItem ?? 0);

    /// <summary>
    /// Unlike the controller, this doesn't ask for the last life: a player with three lives sees
    /// them too, as long as a fall is possible.
    /// </summary>
    public bool ShouldDisplay() =>
        !offline.IsOffline && progress.GetData(id) is { } track && GenericProgressStakes.CanFall(track.Config, track.State);
}

public sealed record GenericProgressAreYouSureContentItemData(int Life) : IAreYouSureContentItemData
{
    public AreYouSureLoss Loss => AreYouSureLoss.Unnamed;
}

/// <summary>
/// Take a checkpoint mission from 10 to 20: at 10 or 20 the answer is false, at 15 it is true. In a
/// mission that is no checkpoint it is true at any amount. No state, no missions or an index
/// without a mission gives false.
/// </summary>
internal static class GenericProgressStakes
{
    /// <summary>A player who stands at a checkpoint has nothing to lose.</summary>
    public static bool CanFall(GenericProgressConfig? config, GenericProgressStateData? state) =>
        state != null && config is { Missions.Count: > 0 } && GenericProgressUtility.GetMission(config, state.MissionIndex) is { } mission
        && !(mission.IsCheckpoint && (state.CurrentAmount == mission.StartPoint || state.CurrentAmount == mission.TargetPoint));
}
