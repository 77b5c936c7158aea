using Core.Event;
using Data;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core.Contracts;
using Nelvora.Core.Ticking;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Boosters;

/// <summary>The boosters that the player owns, and those that are free for a while.</summary>
public interface IBoosterInventoryService
{
    IReadOnlyDictionary<BoosterType, BoosterInventoryHandler> BoosterHandlersByKind { get; }
    void UpdateData();

    /// <summary>Each level begins with its free uses.</summary>
    void ResetTimeLimitedUsageCounts();
    BoosterInventoryHandler GetBoosterHandler(BoosterType type);

    /// <summary>The first ones are a present.</summary>
    void GiveBoosterInitialInventoryIfPlayerEligible();

    /// <summary>Unlocks the boosters whose level the player has passed.</summary>
    void AttemptUnlockBoosters();
    void OnAppLoad();

    /// <summary>Whether the game has it at all.</summary>
    bool IsBoosterOn(BoosterType type);

    /// <summary>A level that explains a booster lets the player use it, too.</summary>
    void OnNewLevelStart(BoosterType type, bool willPlayTutorial);

    /// <summary>Whether there is free time left of the booster in this gift.</summary>
    bool IsBoosterRewardTimeLimitedRemaining(GiftData gift);

    /// <summary>If true, a player without any boosters left gets an offer.</summary>
    bool IsBoostersPermanentPromotionActive();
}

public sealed class BoosterInventoryService : GameService, IBoosterInventoryService, ILocalDataUpdate
{
    private readonly IConfigDefaultsService _defaults;
    private readonly Dictionary<BoosterType, BoosterInventoryHandler> _handlers;

    public BoosterInventoryService(
        ISaveLoadData<BoosterModel> store, IConfigDefaultsService defaults,
        IPlayerProgress progress, IGameStateManager gameState, ITimeProvider time, ILogger logger)
    {
        _defaults = defaults;
        _handlers = Enum.GetValues<BoosterType>().ToDictionary(
            static type => type, type => new BoosterInventoryHandler(type, store, defaults, progress, gameState, time, logger));
    }

    public IReadOnlyDictionary<BoosterType, BoosterInventoryHandler> BoosterHandlersByKind => _handlers;
    public LocalDataPlace Place => LocalDataPlace.Boosters;

    public override Task InitializeAsync()
    {
        EventManager.PreLevelInitializeEvent += OnPreLevelInitialize;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        EventManager.PreLevelInitializeEvent -= OnPreLevelInitialize;
        UpdateRunner.SecondsUpdate -= UpdateData;
        return base.DeinitializeAsync();
    }

    public BoosterInventoryHandler GetBoosterHandler(BoosterType type) => _handlers[type];

    public void UpdateLocalData() => OnAppLoad();

    public void OnAppLoad()
    {
        // Only now is the server's clock known: by the device's an hour might seem to be over.
        UpdateRunner.SecondsUpdate -= UpdateData;
        UpdateRunner.SecondsUpdate += UpdateData;
        foreach (var handler in _handlers.Values)
            handler.UpdateInitialInventoryClaimedState();
        AttemptUnlockBoosters();
    }

    public void AttemptUnlockBoosters()
    {
        foreach (var handler in _handlers.Values)
            handler.AttemptUnlockBooster();
        UpdateData();
    }

    public void UpdateData()
    {
        foreach (var handler in _handlers.Values)
            handler.UpdateData();
    }

    public void ResetTimeLimitedUsageCounts()
    {
        foreach (var handler in _handlers.Values)
            handler.ResetTimeLimitedUsagePerLevel();
    }

    public void GiveBoosterInitialInventoryIfPlayerEligible()
    {
        foreach (var handler in _handlers.Values)
            handler.GiveBoosterInitialInventoryIfPlayerEligible();
    }

    public void OnNewLevelStart(BoosterType type, bool willPlayTutorial)
    {
        if (!_handlers.TryGetValue(type, out var handler))
            return;
        if (willPlayTutorial)
            handler.SetEnableToUseTimed();
        else
            handler.ResetTimeLimitedUsagePerLevel();
    }

    public bool IsBoosterRewardTimeLimitedRemaining(GiftData gift) => gift.giftType is GiftType.Booster or GiftType.LimitedBooster
        && _handlers.TryGetValue((BoosterType)gift.type, out var handler) && handler.IsTimeLimitedRemaining();

    public bool IsBoostersPermanentPromotionActive() => _defaults.GetToggle("qv_boosters_permanent_promotion");

    public bool IsBoosterOn(BoosterType type) => type switch
    {
        BoosterType.Compass or BoosterType.TimeFreeze or BoosterType.SizeIncrease => true,
        BoosterType.Magnet => _defaults.GetToggle("boosters_magnet_on"),
        _ => false,
    };

    private void OnPreLevelInitialize(LevelEntranceDetails details)
    {
        ResetTimeLimitedUsageCounts();
        AttemptUnlockBoosters();
        GiveBoosterInitialInventoryIfPlayerEligible();
    }
}
