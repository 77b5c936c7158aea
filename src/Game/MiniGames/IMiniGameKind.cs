using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>A kind of small game. Bind yours in a [RootInstaller], and events of its sub-type will run it.</summary>
public interface IMiniGameKind
{
    string SubType { get; }

    /// <summary>The templates that ship with the game. Bundles of the event's theme may name others.</summary>
    string PopupAddress { get; }
    string IconAddress { get; }

    /// <summary>True if each stage must have rewards.</summary>
    bool PaysByStage => true;

    /// <summary>True if the backend may add stages, or take back even those that the player has won.</summary>
    bool IsEndless => false;

    /// <summary>The texts for the popup that gives what was left behind.</summary>
    UnclaimedRewardsEventKeys? UnclaimedRewardsEventKeys { get; }

    IMiniGameCurrencyController CreateCurrencyController(Container container) => container.Create<MiniGameCurrencyController>();
    MiniGameStagesController CreateStagesController(Container container) => container.Create<MiniGameStagesController>();
    IMiniGameStrategy CreateStrategy(
        Container container, MiniGameLiveOpData data, MiniGameStagesController stages, IMiniGameCurrencyController currency);
}

/// <summary>Derive what your icon and your popup show.</summary>
public record MiniGameBaseViewData
{
    public IconContainerType IconContainerType { get; init; } = IconContainerType.LobbyLeft;
}

/// <summary>The rules of a small game in one event.</summary>
public interface IMiniGameStrategy
{
    /// <summary>True if the rewards are those of the game's stages. Otherwise the game pays unclaimed ones itself.</summary>
    bool ShouldClaimStageRewards => true;

    /// <summary>True if the game sends its own reports.</summary>
    bool HasOwnReports => false;

    /// <summary>Called at the start, and again whenever the backend has changed the event.</summary>
    /// <returns>False if the game can't be played with these data.</returns>
    bool TryInitializeData(JToken? config, MiniGameLiveOpDataModel state);
    void Deinitialize();

    /// <summary>The data for the game's icon and popup.</summary>
    MiniGameBaseViewData GetViewData();

    /// <summary>Called before the event shows itself.</summary>
    Task<bool> TryPreloadAssets() => Task.FromResult(true);

    /// <summary>The player has left the game: shows and gives what was collected there.</summary>
    Task ClaimRewards() => Task.CompletedTask;

    /// <summary>The event is over: pays all that is left.</summary>
    Task ClaimUnclaimedRewards() => Task.CompletedTask;

    /// <summary>Adds what only the game knows to a report of the event.</summary>
    void AddMiniGameAnalytics(Dictionary<string, object?> miniGameData, string eventName) { }
}

/// <summary>The currency that levels pay and that the small game costs.</summary>
public interface IMiniGameCurrencyController
{
    int CurrencyAmount { get; }

    /// <summary>The part of the amount that the player hasn't seen arrive yet.</summary>
    int CurrencyQueue { get; }
    void Initialize(MiniGameLiveOpData data, MiniGameLiveOpDataModel state, IMiniGameStrategy game);
    void Deinitialize();
    bool TryUseCurrency(int amount);
}
