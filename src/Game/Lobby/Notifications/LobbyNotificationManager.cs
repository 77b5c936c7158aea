using Ostrel.Patterns.Singleton;

namespace Nelvora.Game.Lobby.Notifications;

/// <summary>Knows all buttons of the lobby that may have news.</summary>
public sealed class LobbyNotificationManager : SceneSingleton<LobbyNotificationManager>
{
    private readonly List<LobbyNotificationButtonBase> notificationButtons = [];

    public void AddNotificationButton(LobbyNotificationButtonBase button) => notificationButtons.Add(button);
    public void RemoveNotificationButton(LobbyNotificationButtonBase button) => notificationButtons.Remove(button);

    /// <summary>Must be called after a change of the data that a button shows.</summary>
    public void UpdateAll()
    {
        foreach (var button in notificationButtons)
            button.UpdateActive();
    }
}

/// <summary>A button of the lobby with a red dot on it while there are news behind it.</summary>
public abstract class LobbyNotificationButtonBase(NotificationRedDotWithCounter notificationRedDotWithCounter) : Component
{
    public enum DotState { NotInitialized = 0, Active = 1, Passive = 2 }

    private LobbyNotificationManager? _manager;

    protected DotState dotState { get; private set; }

    protected virtual int GetNotificationCount() => 1;
    protected virtual bool ShouldDisplay() => true;

    public void Activate()
    {
        if (!ShouldDisplay())
        {
            notificationRedDotWithCounter.Deactivate();
            return;
        }
        dotState = DotState.Active;
        notificationRedDotWithCounter.ActivateAndSetCount(GetNotificationCount());
    }

    public virtual void Deactivate()
    {
        dotState = DotState.Passive;
        notificationRedDotWithCounter.Deactivate();
    }

    /// <summary>Moves the dot only if the value has changed.</summary>
    public void UpdateActive()
    {
        if (ShouldDisplay() && dotState != DotState.Active)
            Activate();
        else if (!ShouldDisplay() && dotState != DotState.Passive)
            Deactivate();
    }

    protected override void OnStart()
    {
        (_manager = LobbyNotificationManager.Instance).AddNotificationButton(this);
        UpdateActive();
    }

    protected override void OnDestroy() => _manager?.RemoveNotificationButton(this);
}
