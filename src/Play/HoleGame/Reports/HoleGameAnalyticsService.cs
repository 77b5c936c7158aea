/*
 * Turns signals of the running level into analytics events. InitializeAsync attaches the handlers,
 * and each does its work inside Try under a method name. Swallowed producers and completed goal
 * blockers go through Removed, which prepares a common event, while entering and leaving a surface
 * share SendSurfaceInteractionEvent and depend on a toggle.
 */
using Core.Analytics;
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Nelvora.Game.Analytics;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Nelvora.Game.HoleGame.Reports;

/// <summary>Reports which obstacles the player removes, and which kinds of ground the hole touches.</summary>
public sealed class HoleGameAnalyticsService(
    EventMaker events, ILogger logger, ITimeBaseLevelDataController timeBaseLevelDataController,
    IHoleGameGoalBlockersController goalBlockersController, IConfigDefaultsService configDefaultsService, IHoleGameConfiguration config)
    : FeatureReporter(events, logger, "coregame")
{
    /// <summary>
    /// Read at each signal and not stored, so a changed toggle counts from the next contact on.
    /// </summary>
    private bool ShouldSendSurfaceInteractionEvents => configDefaultsService.GetToggle("send_surface_interaction_events");

    public override Task InitializeAsync()
    {
        Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
        Listen<GoalBlockerProgressCompletedSignal>(OnGoalCompleted);
        Listen<HoleGameModularSurfaceEnterSignal>(OnEnterModularSurface);
        Listen<HoleGameModularSurfaceExitSignal>(OnExitModularSurface);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Ordinary items end here without an event: an unknown id, a missing capability and a disabled
    /// one all fail the pattern.
    /// </summary>
    private void OnItemConsumed(int itemIndex, string itemId) => Try(nameof(OnItemConsumed), () =>
    {
        if (config.GetConfig(itemId)?.ProducerCapability is { Enabled: true })
            Removed(itemIndex, "item_producer", "consumed").Send();
    });

    /// <summary>
    /// The number of attempts is the goal amount of the whole group, and null when the controller
    /// has no data for it.
    /// </summary>
    private void OnGoalCompleted(HoleGameBlockerType type, int groupId) => Try(nameof(OnGoalCompleted), () =>
        Removed(groupId, HoleGameBlockerTypeUtils.GetSurfaceTypeName(type), "quest_completed")
            .AddParam("attempts_to_remove", goalBlockersController.GetGoalBlockerGroupData(type, groupId)?.BlockerGoalAmount)
            .Send());

    private void OnEnterModularSurface(ModularSurfaceType type) => SendSurfaceInteractionEvent(type, "entered");
    private void OnExitModularSurface(ModularSurfaceType type) => SendSurfaceInteractionEvent(type, "exited");

    private void SendSurfaceInteractionEvent(ModularSurfaceType type, string action) => Try(nameof(SendSurfaceInteractionEvent), () =>
    {
        if (ShouldSendSurfaceInteractionEvents)
            CreateEvent("surface_interaction")
                .AddParam("action", action)
                .AddParam("blocker_type", ModularSurfaceTypeUtils.GetSurfaceTypeName(type))
                .Send();
    });

    /// <summary>
    /// Returns the event unsent, so that callers can add to it, and they have to call Send
    /// themselves. The id is an item index for producers but a group id for goal blockers, so it
    /// only identifies something together with the type. The time is what the level has left at
    /// this moment.
    /// </summary>
    private IAnalyticsEvent Removed(int id, string type, string reason) => CreateEvent("blocker_removed")
        .AddParam("blocker_id", id)
        .AddParam("blocker_type", type)
        .AddParam("reason", reason)
        .AddParam("time_to_remove", timeBaseLevelDataController.GetRemainingTime());
}
