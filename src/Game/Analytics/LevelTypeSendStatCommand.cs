using Analytics.GameStats.UserStats;
namespace Nelvora.Game.Analytics;

/// <summary>Notes that a level has begun, was given up or won.</summary>
public sealed class LevelTypeSendStatCommand
{
    public void Execute() => new StatSender("level_type").Send();
}
