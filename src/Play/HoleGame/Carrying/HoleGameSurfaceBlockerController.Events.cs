/*
 * Describes the level's floor, debuffs and producers as analytics parameters. DecorateInteractions
 * adds the flags of the moment, while DecorateEvent adds times, details and numbered blocker
 * entries. Both only read the counts, timers and groups gathered while the level runs. The groups
 * are null if the layout has no surface blockers, and the level state is null once the level has
 * ended, so the steps check for the one they need.
 */
using Core.Analytics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceType;

namespace Modules.HoleGame.Runtime.Controllers;

public partial interface IHoleGameSurfaceBlockerController
{
    void DecorateEvent(IAnalyticsEvent analyticsEvent);
    void DecorateInteractions(IAnalyticsEvent analyticsEvent);
}

/// <summary>Adds facts about the level's floor to its analytics events.</summary>
public sealed partial class HoleGameSurfaceBlockerController
{
    public void DecorateInteractions(IAnalyticsEvent analyticsEvent)
    {
        // Mud and ice are reported on any level. The platform and belt flags need such a surface
        // in the level, and the debuff flag needs a groups dictionary.
        analyticsEvent.AddParam("is_on_mud", IsPlayerInMud).AddParam("is_on_ice", IsPlayerOnIce);
        if (_groupsDictionary == null)
            return;
        if (_groupsDictionary.ContainsKey(Kind.MovingPlatform))
            analyticsEvent.AddParam("is_on_moving_platform", IsPlayerOnMovingPlatform);
        if (_groupsDictionary.ContainsKey(Kind.ConveyorBelt))
            analyticsEvent.AddParam("is_on_conveyor_belt", IsPlayerOnConveyorBelt);
        analyticsEvent.AddParam("is_debuff_active", IsDebuffActive);
    }

    public void DecorateEvent(IAnalyticsEvent analyticsEvent)
    {
        var details = new JArray();
        AddDebuffData(details);
        AddProducerData(details);
        if (details.Count > 0)
            analyticsEvent.AddParam("blocker_details", details.ToString(Formatting.None));
        if (_groupsDictionary == null)
            return;
        AddTimes(analyticsEvent);
        // One number runs through all kinds, in the order in which they first appear in the
        // layout. A platform or belt group takes a number of its own, while the groups of another
        // kind share one: two ice groups, two platforms and then mud give 01 for ice, 02 and 03
        // for the platforms and 04 for mud.
        var number = 0;
        foreach (var (kind, groups) in _groupsDictionary)
        {
            if (kind is Kind.MovingPlatform or Kind.ConveyorBelt)
                groups.ForEach(group => AddCarrying(analyticsEvent, ++number, kind, group));
            else
                AddBlockers(analyticsEvent, ++number, kind, groups);
        }
    }

    private void AddTimes(IAnalyticsEvent analyticsEvent)
    {
        bool Has(Kind kind) => _groupsDictionary!.ContainsKey(kind);
        if (Has(Kind.Ice))
            analyticsEvent.AddParam("time_spent_on_ice", _timeOnIce).AddParam("is_on_ice", IsPlayerOnIce);
        if (Has(Kind.Mud))
            analyticsEvent.AddParam("time_spent_on_mud", _timeInMud).AddParam("is_on_mud", IsPlayerInMud);
        if (Has(Kind.MovingPlatform))
        {
            // Without these settings the speed and pause are left out, but the time and the flag
            // are still sent.
            if (configService.MovingPlatform is { } platform)
                analyticsEvent.AddParam("moving_platform_movement_speed", platform.Speed)
                    .AddParam("moving_platform_connected_time", platform.PauseDuration);
            analyticsEvent.AddParam("time_spent_on_moving_platform", _timeOnMovingPlatform)
                .AddParam("is_on_moving_platform", IsPlayerOnMovingPlatform);
        }
        if (!Has(Kind.ConveyorBelt))
            return;
        if (configService.ConveyorBelt is { } belt)
            analyticsEvent.AddParam("conveyor_belt_movement_speed", belt.Speed);
        analyticsEvent.AddParam("time_spent_on_conveyor_belt", _timeOnConveyorBelt).AddParam("is_on_conveyor_belt", IsPlayerOnConveyorBelt);
    }

    private static void AddCarrying(IAnalyticsEvent analyticsEvent, int number, Kind kind, ModularSurfaceSelectedData group)
    {
        var cells = group.SelectedCells!.Count;
        if (kind == Kind.ConveyorBelt)
        {
            Add(analyticsEvent, number, ModularSurfaceTypeUtils.GetSurfaceTypeName(kind), cells, health: null);
            return;
        }
        // A platform's selected cells are its path, so its size comes from displayCells, or is 0
        // without them. The path length travels in the health parameter: four display cells on a
        // path of six give a count of 4 and a platform_path_count of 6.
        var body = (group.AdditionalData?["displayCells"] as JArray)?.Count ?? 0;
        Add(analyticsEvent, number, kind, body, new JObject { ["platform_path_count"] = cells });
    }

    private void AddBlockers(IAnalyticsEvent analyticsEvent, int number, Kind kind, List<ModularSurfaceSelectedData> groups)
    {
        // Groups without goal data drop out here. If none is left, the cells of all groups are
        // summed; otherwise the groups with data are counted, so two out of three give 2.
        JArray health = [.. groups.Select(GetBlockersData).OfType<JObject>()];
        if (health.Count == 0)
            Add(analyticsEvent, number, kind, groups.Sum(group => group.SelectedCells!.Count), health: null);
        else
            Add(analyticsEvent, number, kind, health.Count, health);
    }

    private static void Add(IAnalyticsEvent analyticsEvent, int number, object type, int count, JToken? health)
    {
        // At least two digits: number 3 becomes blocker_03.
        var name = $"blocker_{number:00}";
        analyticsEvent.AddParam($"{name}_type", type).AddParam($"{name}_count", count);
        if (health != null)
            analyticsEvent.AddParam($"{name}_health_layers", health.ToString(Formatting.None));
    }

    /// <summary>
    /// Null if the group has no goal data. Without chest contents, chestContent stays in the object
    /// as a JSON null.
    /// </summary>
    private JObject? GetBlockersData(ModularSurfaceSelectedData entry) =>
        goalBlockersController.GetGoalBlockerGroupData(ModularSurfaceConst.GetBlockerTypeFromSurfaceType(entry.Type), entry.GroupId) is not { } group
            ? null : new JObject
            {
                ["blocker_id"] = group.BlockerGroupId,
                ["item_type"] = group.BlockerGoalType,
                ["number"] = group.BlockerGoalAmount,
                ["health"] = group.GoalProgress,
                ["chestContent"] = group.ChestContents == null ? null : JToken.FromObject(group.ChestContents),
            };

    private void AddDebuffData(JArray details)
    {
        if (_state == null)
            return;
        // A configured power gets its entry even when its count is 0.
        foreach (var (power, duration) in powersItemsController.PowersDurationConfig)
            details.Add(new JObject { ["type"] = power.ToString(), ["count"] = GetItemCount(power), ["duration"] = duration });
    }

    /// <summary>Counts items on the board, and in chests that are still closed.</summary>
    private int GetItemCount(HoleGameItemPowerType power)
    {
        // PowerType is tested as a set of flags, so an item with several powers counts for each of
        // them.
        bool Has(string id) =>
            config.TryGetConfig(id, out var item) && item?.powerCapability is { Enabled: true } capability && (capability.PowerType & power) == power;
        // A chest drops out only when it is completed and its animation has been shown; with just
        // one of the two, its contents still count.
        var chests = goalBlockersController.GetAllChestGroups()?.Values.Where(chest => !(chest.IsCompleted && chest.AnimationShown)) ?? [];
        // Items on the board count one each, chest contents by their amount: two items and a
        // content of 3 give 5.
        return _state!.Items.Values.Count(item => !item.Consumed && Has(item.Id))
            + chests.SelectMany(chest => chest.ChestContents ?? []).Where(content => Has(content.ItemId)).Sum(content => content.Amount);
    }

    private void AddProducerData(JArray details)
    {
        var producers = producerController.ProducersState;
        if (_state == null || producers.Count == 0)
            return;
        // The producers' keys are item indices, so "consumed" counts the producers whose own item
        // is gone. A producer without produced items adds an empty list to "health".
        details.Add(new JObject
        {
            ["type"] = "item_producer",
            ["count"] = producers.Count,
            ["consumed"] = producers.Keys.Count(index => _state.Items.TryGetValue(index, out var item) && item.Consumed),
            ["health"] = JToken.FromObject(producers.Values.Select(producer => producer.ProducedItemIds ?? [])),
            ["interval"] = configService.ProducerSettings.ThrowInterval,
        });
    }
}
