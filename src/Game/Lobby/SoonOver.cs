namespace Nelvora.Game.Lobby;

/// <summary>The lobby counts down only to what ends within a day. How long all else goes on is told where it is played.</summary>
public static class SoonOver
{
    public static bool IsSoon(TimeSpan left) => left < TimeSpan.FromDays(1);
}
