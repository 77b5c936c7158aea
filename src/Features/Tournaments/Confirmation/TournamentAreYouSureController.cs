/*
 * Supplies the fail screen with a picture, a text key and a multiplier for one event. LoadAsset
 * fetches the asset in the background, and GetAreYouSureAssets gives null until it has arrived.
 * Deinitialize ends the controller's use and releases what was loaded.
 */
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.GenericProgress.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime.AreYouSure;

/// <summary>Tells on the fail screen what the next win would count. It is silent once its event is over.</summary>
public sealed class TournamentAreYouSureController(
    string eventId, IAssetManager assets, IGenericProgressService progress, TournamentLiveOpViewController views, ITournamentStatesProvider states)
    : ITournamentAreYouSureController
{
    private SceneObject? _loaded;
    private bool _isDeinitialized;

    /// <summary>
    /// A missing config, state or standing makes this false, and so does a mission index of 0.
    /// </summary>
    public bool ShouldDisplay => !_isDeinitialized && progress.GetData(eventId) is { Config: not null, State.MissionIndex: > 0 }
        && states.CurrentUserLeaderboardStateData?.Status == LeaderboardUserStatus.Started && !states.IsEndRound;

    public void LoadAsset() => Load().Forget();

    public AreYouSureAssets? GetAreYouSureAssets() =>
        _loaded?.GetInChildren<Image>(includeInactive: true)?.Sprite is { } picture
        && _loaded.GetInChildren<TMPLocalization>(includeInactive: true) is { } words
            ? new(picture, words.LocalizedKey) : null;

    /// <summary>
    /// Falls back to 1, which leaves points unchanged, if the data is missing. ElementAtOrDefault
    /// keeps an index past the last mission from throwing.
    /// </summary>
    public int GetMultiplier() => progress.GetData(eventId) is { Config.Missions: { } missions, State: { } state }
        && missions.ElementAtOrDefault(state.MissionIndex) is { } mission ? mission.PointsMultiplier : 1;

    public void Activate() =>
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(eventId, TournamentAnalyticTriggerType.AreYouSurePopupDisplayed, ""));

    public void Deinitialize()
    {
        _isDeinitialized = true;
        if (_loaded != null)
            assets.Release(_loaded);
        _loaded = null;
    }

    private async Task Load()
    {
        // Deinitialize may run during this wait. It finds _loaded still null and releases nothing,
        // so an asset that arrives late is released here.
        var loaded = await views.GetAreYouSureAssets();
        if (!_isDeinitialized)
            _loaded = loaded;
        else if (loaded != null)
            assets.Release(loaded);
    }
}
