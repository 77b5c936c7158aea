/*
 * Watches the lives from the moment the game data is loaded: each tick of
 * UpdateRunner.SecondsUpdate turns the remaining seconds into a point in time and compares it with
 * the one planned last. Only a shift of three seconds or more, or a flip of the player's switch,
 * gets through to the sender, which cancels the old reminder before planning another.
 */
using Core;
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Reminders;

/// <summary>Plans the reminder that all lives are back, and plans it anew whenever the lives change.</summary>
public sealed class LifeSystemNotifications : GameService
{
    public const string Definition = "LifeSystemNotification";

    private static readonly TimeSpan SameMoment = TimeSpan.FromSeconds(3);

    private NotificationSenderWithModel? _sender;
    private DateTime _full;
    private bool _mayTell;

    public override Task InitializeAsync()
    {
        Listen<GameDataLoadedSignal>(Begin);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        UpdateRunner.SecondsUpdate -= UpdateNotifications;
        return base.DeinitializeAsync();
    }

    private void Begin()
    {
        // A repeated load signal must not subscribe a second time, and without a definition
        // nothing is ever planned.
        if (_sender != null || GameHost.Current.Part<ContentResources>().Load<NotificationSO>(Definition) is not { } definition)
            return;
        _sender = new(new NotificationDataModel(definition));
        UpdateRunner.SecondsUpdate += UpdateNotifications;
    }

    private void UpdateNotifications()
    {
        var seconds = LifeSystemData.GetRemainingSecondsToFullLives();
        // The last life is just arriving, so the reminder planned for this moment stays.
        if (seconds <= 0 && (_full - DeviceClock.UtcNow).Duration() < SameMoment)
            return;
        var full = seconds > 0 ? DeviceClock.UtcNow.AddSeconds(seconds) : default;
        // With 600 seconds left at 12:00:00 the moment is 12:10:00, and with 599 left a second
        // later it is the same, so the plan isn't rewritten at every tick.
        if ((full - _full).Duration() < SameMoment && _mayTell == NotificationManager.NotificationsEnabled)
            return;
        _full = full;
        // Kept even while the switch is off, so that switching it on again counts as a change and
        // plans the reminder anew.
        _mayTell = NotificationManager.NotificationsEnabled;
        if (seconds <= 0)
            _sender!.ClearNotification();
        else if (_mayTell)
            _sender!.SendNotification(seconds);
    }
}
