namespace Nelvora.Game.Screens;

/// <summary>The arguments with which a screen is opened. Screens can derive their own.</summary>
public class ScreenArguments
{
    public int level, round;
    public bool isTimerOn, win;

    /// <summary>Run by the screen when its flow ends.</summary>
    public Action? onCompleteAction;

    /// <summary>Whether a full-screen popup hides the lobby's pages while it is open.</summary>
    public bool HideLobby = true;

    /// <summary>Whether a full-screen popup comes and goes without a motion.</summary>
    public bool IsInstant { get; init; }
    public Dictionary<string, object>? ExtraParams;

    public ScreenArguments() { }

    public ScreenArguments(int level, int round) => (this.level, this.round) = (level, round);

    public ScreenArguments(int level, int round, bool isTimerOn) : this(level, round) => this.isTimerOn = isTimerOn;

    public ScreenArguments(Action? onCompleteAction) => this.onCompleteAction = onCompleteAction;

    public ScreenArguments(Action? onCompleteAction, Dictionary<string, object>? extraParams) : this(onCompleteAction) =>
        ExtraParams = extraParams;
}

public class ScreenReturnArguments(Action? onCompleteAction = null)
{
    public Action? onCompleteAction = onCompleteAction;
}

/// <summary>Seconds before the fade-out starts.</summary>
public readonly record struct CloseScreenArguments(float delay);
