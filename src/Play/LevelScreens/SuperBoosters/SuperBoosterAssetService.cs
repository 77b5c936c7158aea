using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

/// <summary>Shows the super booster in the lobby: its badge, and its two popups.</summary>
public sealed class SuperBoosterAssetService(
    SuperboosterService booster, IIconService icons, IPopupService popups, IActionSequencerService actions)
    : ILobbyActionSource
{
    private SuperBoosterIconView? _badge;
    private bool _isPopupQueued;

    private static bool MustAnnounceActivation => PlayerPrefs.Current.GetInt(SuperBoosterConsts.CanFeatureActivePopupShowKey) == 1;
    private static bool MustAnnounceFeature => PlayerPrefs.Current.GetInt(SuperBoosterConsts.FeaturePopupShownKey) == 0;

    /// <summary>At the start of the game, it comes after the greetings.</summary>
    public int OrderAt(RequestFrom requestFrom) => requestFrom == RequestFrom.SessionStart ? 20 : 0;

    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority)
    {
        if (!booster.IsFeatureActiveAndUnlocked())
            yield break;
        // Show the badge at once, together with the others. If it came after the first popup, the other badges would move while the player taps them.
        var badge = ShowBadgeAsync(requestFrom);
        yield return new SuperBoosterBadgeAccumulationAction(
            () => ShowWins(badge), () => _badge.Alive() && _badge.CanShow(booster.GetAccumulationData()), priority);
        if (MustAnnounceActivation || MustAnnounceFeature)
            yield return new SuperBoosterShowPopupAction(() => ShowOnce(requestFrom), static () => MustAnnounceActivation, priority);
    }

    /// <summary>Tapping the badge opens the popup. A second tap must not queue it again.</summary>
    public void QueueFeaturePopup()
    {
        if (_isPopupQueued)
            return;
        _isPopupQueued = true;
        var popup = new RunTaskGameAction(() => ShowFeaturePopupAsync(RequestFrom.UserClick, disablePlayButton: false), priority: 10);
        popup.Completed += _ => _isPopupQueued = false;
        popup.Cancelled += _ => _isPopupQueued = false;
        actions.AddAction(SequenceKind.Lobby, popup);
    }

    private async Task ShowBadgeAsync(RequestFrom requestFrom)
    {
        var source = requestFrom == RequestFrom.SessionStart ? "AppLoad" : "LobbyReturn";
        var data = new SuperBoosterIconData(booster.GetAccumulationData(), source, QueueFeaturePopup);
        var shown = await icons.ShowIcon(new AddressableAsset(SuperBoosterConsts.SuperBoosterBadge), data, IconContainerType.LobbyRight);
        _badge = shown as SuperBoosterIconView;
        if (_badge == null)
            SignalBus.Get<SuperBoosterViewShowFailedSignal>().Invoke(source, "icon");
    }

    private async Task ShowWins(Task badge)
    {
        await badge;
        if (_badge.Alive())
            await _badge.UpdateViewWithAnimationAsync();
    }

    /// <summary>Remembers each popup as shown before opening it, so that one that can't open isn't tried forever.</summary>
    private async Task ShowOnce(RequestFrom requestFrom)
    {
        if (MustAnnounceActivation)
        {
            PlayerPrefs.Current.Set(SuperBoosterConsts.CanFeatureActivePopupShowKey, 0);
            await ShowFeatureActivatedPopupAsync();
        }
        else if (MustAnnounceFeature)
        {
            PlayerPrefs.Current.Set(SuperBoosterConsts.FeaturePopupShownKey, 1);
            await ShowFeaturePopupAsync(requestFrom, actions.IsActiveActionsInSequence(SequenceKind.Lobby));
        }
    }

    private async Task ShowFeatureActivatedPopupAsync()
    {
        if (await popups.ShowAsync(
            new AddressableAsset(SuperBoosterFeatureActivatedPopup.Address), new SuperBoosterActivationPopupData()) is { } popup)
            await popup.UntilClosed();
    }

    private async Task ShowFeaturePopupAsync(RequestFrom requestFrom, bool disablePlayButton)
    {
        var shown = await popups.ShowAsync(
            new AddressableAsset(SuperBoosterFeaturePopup.Address),
            new SuperBoosterViewData(booster.GetAccumulationData(), disablePlayButton));
        if (shown == null)
        {
            SignalBus.Get<SuperBoosterViewShowFailedSignal>().Invoke($"{requestFrom}", "popup");
            return;
        }
        SignalBus.Get<FeaturePopupImpressionSignal>().Invoke(new(requestFrom, SuperBoosterConsts.SuperChameleon));
        await shown.UntilClosed();
    }
}

/// <summary>Shows new wins at the badge. The player can begin the next level at the same time.</summary>
public sealed class SuperBoosterBadgeAccumulationAction(Func<Task> show, Func<bool> hasNews, int priority)
    : RunTaskGameAction(show, priority), IBadgeAndPopupActionHandler
{
    public override bool ShouldBlockFlow => false;
    public HandlerKind HandlerKind => HandlerKind.Badge;
    public string EventName => SuperBoosterConsts.SuperChameleon;

    public bool HasNewVisualUpdate() => hasNews();
}

/// <summary>The popup that the super booster works now is shown after the last win has been counted at its badge.</summary>
public sealed class SuperBoosterShowPopupAction(Func<Task> show, Func<bool> hasNews, int priority)
    : RunTaskGameAction(show, priority), IBadgeAndPopupActionHandler
{
    public HandlerKind HandlerKind => HandlerKind.Popup;
    public string EventName => SuperBoosterConsts.SuperChameleon;

    public bool HasNewVisualUpdate() => hasNews();
}
