/*
 * Turns the movement rules of item configurations into live behaviour and into analytics data.
 * StartLevel walks the layout once, stores a ready-made JSON description per moving item and then
 * listens for spawned items, whose views each get a new handler that resumes from the saved state.
 * DecorateEvent later filters the descriptions by that same state, so consumed items drop out of a
 * report. DeinitializeLevel ends the listening and lets go of the state; after that there is
 * nothing to report until the next StartLevel.
 */
using Core.Analytics;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Commands;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Newtonsoft.Json.Linq;

namespace Modules.HoleGame.Runtime.Interfaces
{
    public interface IHoleGameDynamicController : IHoleGameService
    {
        /// <summary>Adds to a report what still moves on the board.</summary>
        void DecorateEvent(IAnalyticsEvent analyticsEvent);
    }
}

namespace Modules.HoleGame.Runtime.Controllers
{
    /// <summary>Adds the behaviour of items that move by themselves, and reports how they move.</summary>
    public sealed class HoleGameDynamicController(IHoleGameConfiguration configuration, IHoleGameConfigService configService)
        : IHoleGameDynamicController
    {
        private enum DynamicItemCommandType { Moving, Jumping, SizeShifter }

        /// <summary>
        /// ItemIndex is the place in layout.Elements and also the key into the state's Items, which
        /// ties a description to the item's present condition.
        /// </summary>
        private sealed record DynamicItemAnalyticsData(int ItemIndex, DynamicItemCommandType CommandType, JObject Described);

        private readonly Listeners _signals = new();
        private readonly List<DynamicItemAnalyticsData> _analyticsData = [];
        private HoleGameLevelState? _state;

        private BlockerSettingsConfig? Settings => configService.BlockerSettings;

        public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
        {
            _state = state;
            _analyticsData.Clear();
            for (var i = 0; i < layout.Elements.Count; i++)
            {
                var id = layout.Elements[i].ItemId;
                // An id without enabled rules gives null here, and the empty list then skips the
                // element.
                foreach (var step in RulesOf(id)?.steps ?? [])
                {
                    // A command that Describe doesn't know is skipped before the removal below, so
                    // it doesn't erase an earlier entry. The steps move, jump, unknown leave the
                    // jump.
                    if (Describe(i, id, step.dynamicCommand) is not { } described)
                        continue;
                    // Only its last way of moving counts.
                    _analyticsData.RemoveAll(entry => entry.ItemIndex == i);
                    _analyticsData.Add(described);
                }
            }
            _signals.Listen<HoleGameItemSpawnedSignal>(OnItemSpawned);
        }

        public void DeinitializeLevel()
        {
            _signals.End();
            _state = null;
            _analyticsData.Clear();
        }

        public void DecorateEvent(IAnalyticsEvent analyticsEvent)
        {
            Add(analyticsEvent, "moving_items_params", DynamicItemCommandType.Moving);
            Add(analyticsEvent, "jumping_items_params", DynamicItemCommandType.Jumping);
            Add(analyticsEvent, "size_shift_items_params", DynamicItemCommandType.SizeShifter);
        }

        /// <summary>The item continues with the step of its movement at which it went out of sight.</summary>
        private void OnItemSpawned(HoleGameItemView itemView)
        {
            // Rules and saved item are both needed; if one is missing, the view gets no handler. A
            // null state ends here, too.
            if (RulesOf(itemView.ItemId!) is not { } rules || _state?.Items.GetValueOrDefault(itemView.ItemIndex) is not { } item)
                return;
            var handler = new DynamicItemsHandler();
            handler.Initialize(itemView, rules, item.CurrentMovementStep, item.StepProgress);
            itemView.SetDynamicBehavior(handler);
        }

        private DynamicItemsRules? RulesOf(string id) =>
            configuration.TryGetConfig(id, out var config) && config?.MovementCapability is { Enabled: true, Rules: { } rules } ? rules : null;

        private void Add(IAnalyticsEvent analyticsEvent, string name, DynamicItemCommandType type)
        {
            // The state is read when the report is made, not at the start of the level. An item
            // missing from it fails the pattern just as a consumed one does.
            var left = _analyticsData
                .Where(entry => entry.CommandType == type && _state?.Items.GetValueOrDefault(entry.ItemIndex) is { Consumed: false })
                .ToList();
            // A kind with no items left is omitted instead of being sent as an empty list.
            if (left.Count > 0)
                analyticsEvent.AddParam(name, left.ConvertAll(entry => entry.Described));
        }

        private DynamicItemAnalyticsData? Describe(int index, string id, DynamicItemCommand? command) => command switch
        {
            MoveItemForwardCommand drive => new(index, DynamicItemCommandType.Moving, Driving(id, drive.Speed, drive.OverrideMovementSpeedKey)),
            MoveWheeledVehicleItemCommand drive =>
                new(index, DynamicItemCommandType.Moving, Driving(id, drive.Speed, drive.OverrideMovementSpeedKey)),
            JumpItemCommand jump => new(index, DynamicItemCommandType.Jumping, new JObject
            {
                ["item_type"] = id,
                ["interval"] = Jumping(jump.Interval, "dynamicItemsDefaultJumpInterval", jump.OverrideJumpIntervalKey),
                ["distance"] = Jumping(jump.HorizontalDistance, "dynamicItemsDefaultJumpDistance", jump.OverrideJumpDistanceKey),
            }),
            ScaleShiftItemCommand shift => new(index, DynamicItemCommandType.SizeShifter, new JObject
            {
                ["item_type"] = id,
                ["time"] = Tuned(
                    shift.ScaleSpeed, Settings?.SizeShiftItem?.Metadata, "dynamicItemsDefaultSizeInterval",
                    shift.OverrideSpeedShiftSizeIntervalKey, shift.ScaleSpeed),
            }),
            _ => null,
        };

        /// <summary>
        /// The speed is passed twice, so an override that is present but empty reports the item's
        /// own speed without the multiplier.
        /// </summary>
        private JObject Driving(string id, float speed, string overrideKey) =>
            new() { ["item_type"] = id, ["speed"] = Tuned(speed, Settings?.MovingItem?.Metadata, "dynamicItemsDefaultSpeed", overrideKey, speed) };

        /// <summary>
        /// Unlike with speeds, an empty override falls back to the multiplied number, because
        /// ifEmpty is null.
        /// </summary>
        private float Jumping(float own, string multiplierKey, string overrideKey) =>
            Tuned(own, Settings?.JumpingItem?.Metadata, multiplierKey, overrideKey, ifEmpty: null);

        /// <summary>
        /// Returns the item's own number times the one for all, unless there is one just for it. If that one is empty, ifEmpty replaces it.
        /// </summary>
        private static float Tuned(float own, JObject? numbers, string multiplierKey, string overrideKey, float? ifEmpty)
        {
            // A missing multiplier counts as 1. An own number of 3 with a multiplier of 1.5 gives
            // 4.5.
            var usual = own * ((float?)numbers?[multiplierKey] ?? 1);
            if (overrideKey.Length == 0 || numbers?[overrideKey] is not { } exact)
                return usual;
            // An entry that exists but isn't a number, such as a JSON null, counts as empty. With
            // own 3 and usual 4.5, an override of 7 gives 7, while an empty one gives 3 for a
            // speed and 4.5 for a jump.
            return exact.Type is JTokenType.Integer or JTokenType.Float ? (float)exact : ifEmpty ?? usual;
        }
    }
}
