using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Tournament.Runtime;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>The race or streak quest that the next level counts for, below the popup before it.</summary>
/// <param name="_preLevelBottomContainer">Its place.</param>
/// <param name="context">Names the popup, where loading fails.</param>
public sealed class PreLevelBottomBanner(SceneObject _preLevelBottomContainer, string context) : Component
{
    private const string Race = "race", StreakQuest = "streak_quest", Source = "PreLevel";

    private ITournamentPreLevelProvider? _tournaments;
    private IAssetManager _assets = null!;
    private TournamentPreLevelView? _view;
    private string? _activeBottomBannerEventId;

    /// <summary>Rises when the banner is cleared, so that assets which are still loading for the old one are ignored.</summary>
    private int _showing;

    [Inject]
    public void Construct(IAssetManager assets, ITournamentPreLevelProvider? tournaments = null) => (_assets, _tournaments) = (assets, tournaments);

    private List<PreLevelProviderData> Tournaments => _tournaments?.GetActiveEvents(Race, StreakQuest) ?? [];

    /// <summary>Details about the first tournament for reports, whether its banner is shown or not.</summary>
    public Dictionary<string, object?>? GetRacePreLevelAnalytics()
    {
        if (Tournaments is not [var tournament, ..] || tournament.TournamentViewDataController.GetStanding(Source) is not { } standing)
            return null;
        return new()
        {
            ["event_id"] = tournament.EventId,
            ["sub_type"] = standing.EventSubType,
            ["points_balance"] = standing.PlayerScore,
            ["rank"] = standing.CurrentRank,
            ["index"] = standing.CurrentRound,
            ["user_index"] = standing.PlayedRounds,
        };
    }

    public void Open()
    {
        ClearPreLevelBottomContainer();
        UpdatePreLevelBottomContainer().Forget();
    }

    public void ClearPreLevelBottomContainer()
    {
        if (_activeBottomBannerEventId is { } id)
            SignalBus.Get<TournamentUserScoreChanged>().Unsubscribe(id, OnTournamentUserScoreChanged);
        _activeBottomBannerEventId = null;
        _showing++;
        if (_view.Alive())
            _assets.Release(_view.SceneObject);
        _view = null;
    }

    private void OnTournamentUserScoreChanged() => UpdatePreLevelBottomContainer().Forget();

    private async Task UpdatePreLevelBottomContainer()
    {
        if (Tournaments.Find(static tournament => tournament.ShouldShowAction()) is not { } shown)
        {
            ClearPreLevelBottomContainer();
            return;
        }
        // The last score may have ended one event's round: then another event takes the place.
        var isNew = shown.EventId != _activeBottomBannerEventId;
        if (isNew)
        {
            ClearPreLevelBottomContainer();
            _activeBottomBannerEventId = shown.EventId;
            SignalBus.Get<TournamentUserScoreChanged>().Subscribe(shown.EventId, OnTournamentUserScoreChanged);
            if (!await TryLoad(shown.ViewController.PreLevelAsset))
                return;
        }
        if (shown.TournamentViewDataController.GetStanding(Source) is { } standing)
            _view?.Show(shown, standing);
        // A race is reported when it appears, a streak quest whenever it moves.
        if (isNew || shown.EventType == StreakQuest)
            SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(
                new(shown.EventId, TournamentAnalyticTriggerType.PreLevelBannerDisplayed, "pre_level"));
    }

    /// <returns>Returns false if the banner was cleared in the meantime.</returns>
    private async Task<bool> TryLoad(IAsset? asset)
    {
        if (asset == null || _assets is not { } assets)
            return true;
        var showing = _showing;
        var made = (await assets.InstantiateAsync(
            asset, new LogOptions(context, LogEnabled: true, "AssetManagement"), _preLevelBottomContainer)).Result;
        if (showing == _showing && made?.Get<TournamentPreLevelView>() is { } view)
            _view = view;
        else if (made != null)
            assets.Release(made);
        return showing == _showing;
    }
}
