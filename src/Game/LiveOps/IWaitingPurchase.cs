namespace Nelvora.Game.LiveOps;

/// <summary>A feature that sells something whose first rewards the player fetches in the lobby.</summary>
public interface IWaitingPurchase
{
    /// <summary>He has paid, and hasn't had them yet.</summary>
    bool IsWaiting { get; }
}
