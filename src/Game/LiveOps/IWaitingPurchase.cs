namespace Nelvora.Game.LiveOps;

/// <summary>A feature that sells something whose first rewards the player fetches in the lobby.</summary>
public interface IWaitingPurchase
{
    /// <summary>The player has paid, and hasn't received the goods yet.</summary>
    bool IsWaiting { get; }
}
