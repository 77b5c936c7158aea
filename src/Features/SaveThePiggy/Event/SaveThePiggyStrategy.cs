using Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime.Signals;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SecondaryProgression.Runtime;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Lets the game's services work for an event, from its first news to its end.</summary>
public sealed class SaveThePiggyStrategy(
    MiniGameLiveOpData liveOp, SaveThePiggyStagesController stages, ISaveThePiggyDataProvider dataProvider, ISaveThePiggyService service,
    ISaveThePiggyCooldownController cooldown, ISaveThePiggyNotificationController notifications, ISaveThePiggyTutorialController tutorial, Container container, ILogger logger)
    : IMiniGameStrategy
{
    public const string LOG_TAG = "save_the_piggy";

    private readonly Listeners _signals = new();
    private readonly SaveThePiggyAnalyticsController _analyticsController = container.Create<SaveThePiggyAnalyticsController>();
    private bool _isServicesInitialized;

    /// <summary>Players claim them in the list of stages.</summary>
    public bool ShouldClaimStageRewards => false;

    /// <summary>A later configuration only counts from the next start on.</summary>
    public bool TryInitializeData(JToken? config, MiniGameLiveOpDataModel state)
    {
        var gameData = config?.ToObject<SecondaryProgressionConfig>();
        if (!SecondaryProgressionUtility.TryValidateConfig(gameData, out var error))
        {
            logger.Error("SaveThePiggy config validation failed: " + error, LOG_TAG);
            return false;
        }
        if (_isServicesInitialized)
            return true;
        _isServicesInitialized = true;
        dataProvider.Initialize(liveOp.EventId, gameData!, stages);
        // Reports of a stage must still find it as the current one: they come before the service, which goes on to the next.
        _analyticsController.Initialize(liveOp.EventId, stages);
        stages.SetAnalyticsController(_analyticsController);
        service.Initialize(stages);
        cooldown.Initialize(gameData!);
        tutorial.Initialize(liveOp.EventId);
        _signals.Listen<MiniGameShowTutorialSignal>((int _) => SignalBus.Get<SaveThePiggyShowTutorialSignal>().Invoke(), liveOp.EventId);
        return true;
    }

    public object? GetViewData() => null;

    public Task<bool> TryPreloadAssets()
    {
        notifications.Initialize(liveOp.IsFirstActivation);
        return Task.FromResult(true);
    }

    public void Deinitialize()
    {
        _signals.End();
        service.Deinitialize();
        cooldown.Deinitialize();
        notifications.Deinitialize();
        tutorial.Deinitialize();
        _analyticsController.Deinitialize();
    }
}
