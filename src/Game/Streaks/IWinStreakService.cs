using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;

namespace Nelvora.Game.Streaks;

/// <summary>The streak that brings a chest after some wins in a row.</summary>
public interface IWinStreakService
{
    bool IsActive { get; }

    /// <summary>Whether the level that is about to be played counts.</summary>
    bool IsActiveAfterOneLevel();
    int GetCurrentWinStreakCount();

    /// <summary>One more win would bring a chest.</summary>
    bool IsAboutToGetReward { get; }
    void ResetWinStreak();

    /// <summary>What reports call the streak.</summary>
    OnlineSpecialEvent CreateOnlineSpecialEventStat(string action, string theme);
}

/// <summary>Nobody has started one yet.</summary>
public sealed class NoWinStreak : IWinStreakService
{
    public bool IsActive => false;
    public bool IsActiveAfterOneLevel() => false;
    public int GetCurrentWinStreakCount() => 0;
    public bool IsAboutToGetReward => false;
    public void ResetWinStreak() { }
    public OnlineSpecialEvent CreateOnlineSpecialEventStat(string action, string theme) => new() { eventName = "win_streak", action = action, themeName = theme };
}

[RootInstaller]
public sealed class WinStreakInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<NoWinStreak>().As<IWinStreakService>().Single();
}
