namespace Nelvora.Game.Lobby;

/// <summary>Events always say in the lobby how long they go on; bars beside them count down only in their last hours.</summary>
public static class SoonOver
{
    public static bool IsSoon(TimeSpan left) => left < TimeSpan.FromHours(6);
}
