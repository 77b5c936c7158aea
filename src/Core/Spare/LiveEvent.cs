using Modules.NewLiveEvents.Scripts.SchedularNS;

namespace Modules.NewLiveEvents.Scripts;

/// <summary>An event that the game itself plans.</summary>
public interface ILiveEvent
{
    bool IsLive(DateTime dateTime);
    bool IsTimeOver(DateTime dateTime);
    bool IsCompleted();
    void Complete();
    bool IsJoined();
    void Join();
    bool IsAvailableToJoin(DateTime dateTime);
    WeeklySchedule GetSchedule();
}

/// <summary>One that comes at certain hours of the week.</summary>
public abstract class LiveEvent : ILiveEvent
{
    public WeeklySchedule schedule = new();
    public bool isJoined, isCompleted;

    protected LiveEvent() { }
    protected LiveEvent(WeeklySchedule schedule) => this.schedule = schedule;

    /// <summary>Who has joined may finish it after its time.</summary>
    public bool IsLive(DateTime dateTime) => isJoined ? !isCompleted : schedule.IsBetweenStartAndEndDateTime(dateTime);
    public bool IsTimeOver(DateTime dateTime) => schedule.IsTimeOver(dateTime);
    public bool IsCompleted() => isCompleted;
    public void Complete() => isCompleted = true;
    public bool IsJoined() => isJoined;
    public void Join() => isJoined = true;
    public abstract bool IsAvailableToJoin(DateTime dateTime);
    public WeeklySchedule GetSchedule() => schedule;
}

/// <summary>Whether something runs at a time.</summary>
public interface IActiveness
{
    bool IsActive(DateTime dateTime);
}

/// <summary>Keeps what is known of an event.</summary>
public interface IInfoHandler<T>
{
    void UpdateInfo(T info);
    T GetInfo();
}

/// <summary>Tells others what is known of an event.</summary>
public interface IInfoPublisher<T>
{
    event Action<T>? OnInfoChanged;

    /// <summary>Before all others are told.</summary>
    event Action<T>? PreOnInfoChanged;
    void Notify(T info);
    T GetLastInfo();
}

/// <summary>When an event shows itself in the lobby.</summary>
public interface ILiveEventDisplayer
{
    bool ShouldDisplayLobbyIcon();
    bool ShouldDisplayAtSessionStart();
    bool ShouldDisplayAtLobbyReturn();
    bool ShouldDisplayNotificationIcon();
    void OpenScreensAccordingToState();
}
