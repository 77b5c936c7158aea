/*
 * Carries the golden tile quest between ImprovedCalendricGoldenTileDataModel and two records, one
 * for the player's progress and one for the event's setup. ImprovedGoldenTileState copies the
 * counters; ImprovedGoldenTileConfigState copies the times, the segment and the active step, along
 * with an Id from the sticky configuration. Both work on the same quest object, each assigning its
 * own fields, so a new field of the quest should go to just one of them. Gifts of a step pass
 * through GiftDataStateData in both directions.
 */
using Modules.GoldenTileQuest.Scripts;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.StickyConfiguration;
using ChestType = Modules.GoldenTileQuest.Scripts.ChestType;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "legacyLiveopsImprovedGoldenTile".</summary>
public sealed class ImprovedGoldenTileStateData : State
{
    public int CurrentStepStreak { get; set; }
    public int GoldenTileQueue { get; set; }
    public int GoldenTile { get; set; }
    public int TotalCollectedGoldenTile { get; set; }
}

public sealed class ImprovedGoldenTileState : StateServiceBase<ImprovedGoldenTileStateData>
{
    public ImprovedGoldenTileState(ILogger logger) : base(logger) => DataModelScope = [typeof(ImprovedCalendricGoldenTileDataModel)];

    public override string Domain => "legacyLiveopsImprovedGoldenTile";
    public override bool IsMigratedFromLegacy => true;

    public override IEnumerable<Belonging> Belongings(IDataModelProvider models)
    {
        var quest = models.Get<ImprovedCalendricGoldenTileDataModel>()!;
        // The start time in the name keeps the tiles of one event apart from those of another.
        // Only the queue is offered: with 4 tiles queued, adding 3 leaves 7 in the queue, and the
        // collected totals don't move.
        return [new($"golden tiles since {quest.startTimeStamp}", quest.goldenTileQueue, more => quest.goldenTileQueue += more)];
    }

    protected override ImprovedGoldenTileStateData SerializeInternal(IDataModelProvider provider)
    {
        var quest = provider.Get<ImprovedCalendricGoldenTileDataModel>()!;
        return new ImprovedGoldenTileStateData
        {
            CurrentStepStreak = quest.currentStepStreak,
            GoldenTileQueue = quest.goldenTileQueue,
            GoldenTile = quest.goldenTile,
            TotalCollectedGoldenTile = quest.totalCollectedGoldenTileCountInEvent,
        };
    }

    protected override void Deserialize(ImprovedGoldenTileStateData data, IDataModelProvider provider)
    {
        // The record's counters replace those of the quest and aren't added to them. The step and
        // the event's times aren't touched here, since they belong to the config record.
        var quest = provider.Get<ImprovedCalendricGoldenTileDataModel>()!;
        quest.currentStepStreak = data.CurrentStepStreak;
        quest.goldenTileQueue = data.GoldenTileQueue;
        quest.goldenTile = data.GoldenTile;
        quest.totalCollectedGoldenTileCountInEvent = data.TotalCollectedGoldenTile;
    }
}

/// <summary>Namespace "legacyLiveopsImprovedGoldenTileConfig".</summary>
public sealed class ImprovedGoldenTileConfigStateData : State
{
    /// <summary>
    /// Comes from ActivatedSections.ImprovedGae of the sticky configuration, not from the quest.
    /// </summary>
    public string? GaeId { get; set; }
    public long StartTimeStamp { get; set; }
    public long EndTimeStamp { get; set; }
    public string? Segment { get; set; }
    /// <summary>
    /// SerializeInternal fills this even when the quest has no step, with IsAssigned telling the
    /// cases apart. Deserialize takes null as no step too.
    /// </summary>
    public ImprovedGoldenTileStepData? ActiveStep { get; set; }
}

public sealed class ImprovedGoldenTileStepData
{
    /// <summary>If false, there is no step, and the rest is empty.</summary>
    public bool IsAssigned { get; set; }
    public int TargetGoldenTileCount { get; set; }
    public ChestType ChestType { get; set; }
    /// <summary>
    /// Must not be null when IsAssigned is true, because Deserialize then converts the list without
    /// a check.
    /// </summary>
    public List<GiftDataStateData>? Gifts { get; set; }

    /// <summary>
    /// Goes into the JSON as "rewardsV2" through a converter of its own. It is marked as not
    /// counting as a change, while the counter below is marked as counting but stays out of the
    /// JSON.
    /// </summary>
    [CountsAsChange(false)]
    [JsonProperty("rewardsV2"), JsonConverter(typeof(GenericRewardsJsonConverter))]
    public GenericRewardsData? Rewards { get; set; }

    /// <summary>Grows with each new step, since two steps in a row can be equal.</summary>
    [CountsAsChange(true), JsonIgnore] public int ActiveStepChangeCounter { get; set; }
}

public sealed class ImprovedGoldenTileConfigState : StateServiceBase<ImprovedGoldenTileConfigStateData>
{
    public ImprovedGoldenTileConfigState(ILogger logger) : base(logger) =>
        DataModelScope = [typeof(ImprovedCalendricGoldenTileDataModel), typeof(StickyConfigurationDataModel)];

    public override string Domain => "legacyLiveopsImprovedGoldenTileConfig";
    public override bool IsMigratedFromLegacy => true;

    protected override ImprovedGoldenTileConfigStateData SerializeInternal(IDataModelProvider provider)
    {
        var quest = provider.Get<ImprovedCalendricGoldenTileDataModel>()!;
        // Null when no step is active. The record then gets IsAssigned false, a target of 0,
        // ChestType.None, an empty gift list and null rewards, but still the quest's current
        // change counter.
        var step = quest.activeStep;
        return new ImprovedGoldenTileConfigStateData
        {
            GaeId = provider.Get<StickyConfigurationDataModel>()!.ActivatedSections.ImprovedGae.Id,
            StartTimeStamp = quest.startTimeStamp,
            EndTimeStamp = quest.endTimeStamp,
            Segment = quest.segment,
            ActiveStep = new ImprovedGoldenTileStepData
            {
                IsAssigned = step != null,
                TargetGoldenTileCount = step?.targetGoldenTileCount ?? 0,
                ChestType = step?.chestType ?? ChestType.None,
                Gifts = GiftDataStateData.FromGiftDataList(step?.gifts ?? []),
                Rewards = step?.Rewards,
                ActiveStepChangeCounter = quest.activeStepChangeCounter,
            },
        };
    }

    protected override void Deserialize(ImprovedGoldenTileConfigStateData data, IDataModelProvider provider)
    {
        var quest = provider.Get<ImprovedCalendricGoldenTileDataModel>()!;
        // This Id lives in the sticky configuration, so reading the record changes two models. A
        // null is replaced, so that the Id itself isn't set to null.
        provider.Get<StickyConfigurationDataModel>()!.ActivatedSections.ImprovedGae.Id = data.GaeId ?? "";
        quest.startTimeStamp = data.StartTimeStamp;
        quest.endTimeStamp = data.EndTimeStamp;
        quest.segment = data.Segment;
        // The pattern fails for a null ActiveStep as well as for IsAssigned false, and in both
        // cases the quest is left without a step. Otherwise a new step is built from the record.
        // ActiveStepChangeCounter isn't copied back from the record.
        quest.SetActiveStep(data.ActiveStep is not { IsAssigned: true } step ? null : new ImprovedGoldenTileQuestStep
        {
            targetGoldenTileCount = step.TargetGoldenTileCount,
            chestType = step.ChestType,
            gifts = GiftDataStateData.ToGiftDataList(step.Gifts!),
            Rewards = step.Rewards,
        });
    }
}
