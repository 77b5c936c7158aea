/*
 * Decides what the lobby's album page shows, and loads and releases the view of the running album.
 * UpdateState is the centre: it finds the state, swaps the album view if the event id has changed,
 * and plays the matching scenario. Activate calls it directly, while later changes queue it as an
 * action in the lobby's sequence. Loading is asynchronous, so ShowAlbum checks afterwards that its
 * album is still wanted. Selecting and leaving the page also switch the sequence kind and fill or
 * clear the view's card pool.
 */
using Data.DataBaseNS;
using Modules.CardsLiveOp;
using Modules.CardsLiveOp.Runtime;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Nelvora.Features.Album.Event;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.ScenarioEditor;

namespace UI.ScreenNS.RoomDecorationScreenNs;

public enum AlbumScreenState
{
    Active = 0,

    /// <summary>There is an album, but this player can't join yet.</summary>
    ActiveNotEligible = 1,
    /// <summary>
    /// The fallback: no album is active, no unlock condition holds the player back, and the unlock
    /// popup hasn't been shown.
    /// </summary>
    ComingSoon = 2,

    /// <summary>The last one is over.</summary>
    StayTuned = 3,
}

/// <summary>The lobby's page with the album that counts, or with what one may look forward to.</summary>
public sealed partial class AlbumScreen : Screen
{
    private ICardsTutorialService _tutorials = null!;
    private CardsActiveEvent _albums = null!;
    private IAssetManager _assetManager = null!;
    private IActionSequencerService _sequencer = null!;
    private IOfflineService _offline = null!;
    private ILogger _logger = null!;
    private AlbumScreenView? _albumView;
    /// <summary>
    /// The event whose view is shown or being loaded. Null makes the next UpdateState start afresh.
    /// </summary>
    private string? _shownEventId;
    private AlbumScreenState _state;

    /// <summary>The name of the state in reports.</summary>
    private string StateName => _state switch
    {
        AlbumScreenState.Active => "active_season",
        AlbumScreenState.ActiveNotEligible => "active_season_under_level",
        AlbumScreenState.ComingSoon => "coming_soon",
        AlbumScreenState.StayTuned => "stay_tuned",
    };

    [Inject]
    public void Construct(
        IAssetManager assetManager, IActionSequencerService sequencer, IOfflineService offline, ILogger logger,
        ICardsTutorialService tutorials, CardsActiveEvent albums) =>
        (_tutorials, _albums, _assetManager, _sequencer, _offline, _logger) = (tutorials, albums, assetManager, sequencer, offline, logger);

    public override string GetName() => "AlbumScreen";

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        AlbumNavigationItemView.AddTo(GetName());
        UpdateState();
        ListenWhileOpen<OfflineModeChangedSignal>((GameplayMode _) => UpdateUnlockText());
        ListenWhileOpen<CardsUpdateActiveEventSignal>((string _) => UpdateAlbumScreen());
    }

    public override void OnPageSelected(string impressionSource)
    {
        base.OnPageSelected(impressionSource);
        // The pool lives only while the page is selected; OnPageDeselected clears it again.
        _albumView?.InitializeCardsPool();
        UpdateAlbumScreen();
        _sequencer.ChangeSequenceKind(SequenceKind.Album);
        SignalBus.Get<AlbumScreenOpenedSignal>().Invoke(_albums.EventId, StateName);
        if (_albumView != null)
            SignalBus.Get<AlbumViewActiveSignal>().Invoke(impressionSource);
    }

    public override void OnPageDeselected()
    {
        base.OnPageDeselected();
        _albumView?.ClearCardsPool();
        _sequencer.ChangeSequenceKind(SequenceKind.Lobby);
        SignalBus.Get<AlbumScreenClosedSignal>().Invoke(_albums.EventId);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Release();
    }

    /// <summary>Updates the page when the lobby has nothing else to show, and never before the player's eyes.</summary>
    private void UpdateAlbumScreen()
    {
        var turn = new WaitForSequenceAction(0);
        turn.Completed += _ => UpdateState();
        _sequencer.AddAction(SequenceKind.Lobby, turn);
    }

    private void UpdateState()
    {
        // A queued update can complete after the page is gone.
        if (IsDestroyed)
            return;
        _state = FindState();
        var eventId = _albums.EventId;
        // An unchanged event keeps its view, so repeated updates don't load it again. The id is
        // stored before loading starts, which also holds back a second load while the first is
        // under way.
        if (_shownEventId != eventId)
        {
            Release();
            _shownEventId = eventId;
            if (_state == AlbumScreenState.Active)
                ShowAlbum(_albums.ActiveEvent!).Forget();
        }
        ScenarioOf(_state).ExecuteSafe();
        UIContainer.Instance?.menuManager.ShowLocked(GetName(), _state == AlbumScreenState.ActiveNotEligible);
        UpdateUnlockText();
    }

    /// <summary>
    /// The order decides. With an UnlockLevel of 20, a player at progress 19 isn't eligible, and
    /// neither is one at 20 who is offline. At 20 and online, the unlock popup having been shown
    /// tells "stay tuned" from "coming soon". Without an UnlockLevel the middle case is skipped.
    /// </summary>
    private AlbumScreenState FindState() =>
        _albums.IsActive ? AlbumScreenState.Active
        : AlbumConfigData.UnlockLevel is { } level && (PlayerData.Progress < level || _offline.IsOffline)
            ? AlbumScreenState.ActiveNotEligible
        : _tutorials.IsFeatureUnlockPopupShown(CardsLiveOpConst.CardsEventTypeEventSubType) ? AlbumScreenState.StayTuned
        : AlbumScreenState.ComingSoon;

    /// <summary>Levels are counted from 1 for the player.</summary>
    private void UpdateUnlockText()
    {
        if (AlbumConfigData.UnlockLevel is not { } level)
            return;
        // With an UnlockLevel of 20, progress 19 gives "Unlocks at level 21". In the not eligible
        // state, the only one that shows this text, enough progress means that the player is
        // offline.
        if (PlayerData.Progress < level)
            _unlockText.SetLocalization("cards_activationscreen_unlocked_headline", "Unlocks at level {0}", level + 1);
        else
            _unlockText.SetLocalization("offline_cards_activationscreen_unlocked_headline", "Connect to the internet");
    }

    private async Task ShowAlbum(CardsEvent album)
    {
        var made = await _assetManager.InstantiateAsync(
            album.AssetsController.GetCardsLiveOpAsset(CardsLiveOpConst.AlbumAsset),
            new LogOptions(nameof(CardsAssetsController), LogEnabled: true, "AssetManagement"),
            _albumParent);
        if (made.Result?.Get<AlbumScreenView>() is not { } view)
        {
            _logger.Error("Error while trying to instantiate album screen", CardsLiveOpConst.CardsLogsTag);
            // Tries again when the player returns.
            _shownEventId = null;
            return;
        }
        // The event may have changed or the page may have been destroyed during the await. The new
        // view isn't in _albumView yet, so Release wouldn't reach it and it has to be given back
        // here.
        if (_shownEventId != album.EventId || IsDestroyed)
        {
            _assetManager.Release(view.SceneObject);
            return;
        }
        _albumView = view;
        view.Initialize(album.ProgressionController.ViewData);
    }

    /// <summary>
    /// Clearing the field makes repeated calls harmless: UpdateState calls this at each change of
    /// event, and OnDestroy once more. A view that is already destroyed isn't handed to the asset
    /// manager.
    /// </summary>
    private void Release()
    {
        if (_albumView.Alive())
            _assetManager.Release(_albumView.SceneObject);
        _albumView = null;
    }
}
