using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Rewards.Runtime
{
    /// <summary>Opens one kind of chest before the player's eyes, and then all that lies in it. One at a time.</summary>
    public interface IChestClaimStrategy
    {
        /// <summary>Raised when everything is open, or can't be opened. Also raised if the start fails.</summary>
        event Action? OnCompleteFlow;

        /// <param name="chest">A chest of the strategy's kind.</param>
        /// <param name="indexLayer">How many chests it lies in.</param>
        /// <param name="claimChestSilently">True when nothing flies out, because the popup shows that by itself.</param>
        void InitializeClaimChestFlow(IGenericRewardData? chest, int indexLayer, bool claimChestSilently);
    }

    /// <summary>Cards lie in a pack only when it is opened. The album asks the backend for them.</summary>
    public interface IPackContentProvider
    {
        /// <summary>The event to whose album they belong.</summary>
        string ActiveEventId { get; }

        /// <summary>The album is full, and the next one will open them.</summary>
        bool KeepsPacks { get; }

        /// <summary>True if the pack hasn't been opened meanwhile.</summary>
        bool IsClosed(string packId);

        Task<List<GenericRewardCardData>?> GetCardsOrNullAsync(string packId);

        /// <summary>The id of the latest set of cards.</summary>
        string GetCurrentGenerationUuid();

        /// <summary>The reason why the pack was given, while it waits to be opened.</summary>
        InventoryUpdatePayload? GetInventoryUpdatePayload(string packId);
        void DequeuePack(string packId);
    }
}

namespace Quillfen.Nelvora.CollectedRewards.Runtime
{
    public interface IChestClaimStrategyFactory
    {
        /// <param name="strategyName">"accumulated" for chests from the backend, "pack" for packs of cards. Everything
        /// else means the game's own chests.</param>
        IChestClaimStrategy Create(string strategyName);
    }

    internal static class ChestClaims
    {
        /// <summary>Claims a chest. Completes when everything in it is open.</summary>
        public static async Task Claim(this IChestClaimStrategy strategy, IGenericRewardData chest, int layer = 0, bool silently = false)
        {
            var end = new TaskCompletionSource();
            // Before the start, during which it may end already.
            strategy.OnCompleteFlow += end.SetResult;
            strategy.InitializeClaimChestFlow(chest, layer, silently);
            await end.Task;
            strategy.OnCompleteFlow -= end.SetResult;
        }
    }
}
