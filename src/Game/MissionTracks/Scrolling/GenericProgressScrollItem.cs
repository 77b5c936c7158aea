using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>The place of one mission on a track. It is used again for others.</summary>
public sealed class GenericProgressScrollItem : Component, IGenericProgressScrollItem
{
    private GenericProgressScrollItemData? _data;

    public ProgressBarComponent? progressBarComponent { get; init; }
    public GenericProgressRewardComponent? rewardComponent { get; init; }
    public ScenarioBase? completeMissionScenario { get; init; }
    public ScenarioBase? idleCompleteMissionScenario { get; init; }
    public ScenarioBase? uncompletedMissionScenario { get; init; }
    public ScenarioBase? idleUncompletedMissionScenario { get; init; }
    public ScenarioBase? fallingDownScenario { get; init; }
    public ScenarioBase? liftOffScenario { get; init; }
    public ScenarioBase? goUpScenario { get; init; }
    public ScenarioBase? landedScenario { get; init; }
    public LocalizedText? missionIndexText { get; init; }
    public LocalizedText? targetText { get; init; }

    /// <summary>Offsets from the beginning of this place on the track to the character's positions at the start and the end of the mission.</summary>
    public Vector2 CharacterStartOffset { get; init; }
    public Vector2 CharacterEndOffset { get; init; }

    /// <summary>How far from its middle the view comes to rest.</summary>
    public float Offset { get; init; }

    public void UpdateData(GenericProgressScrollItemData data)
    {
        _data = data;
        progressBarComponent?.SetProgress(data.Progress, data.Start, data.Target);
        rewardComponent?.SetProgressItemRewardsData(data);
        missionIndexText?.SetNonLocalizedText($"{data.Index + 1}");
        targetText?.SetNonLocalizedText($"{data.Target}");
        ShowIdle();
    }

    public void InitializePool(GenericProgressRewardContainersPool? pool) => rewardComponent?.InitializePool(pool);
    public void ShowTooltip() => rewardComponent?.ShowTooltip();

    public async Task ShowProgress(GenericProgressMissionBarComponentData data, GenericProgressMission mission)
    {
        ScriptOf(data, mission, fallingDownScenario, liftOffScenario, goUpScenario).ExecuteSafe();
        if (progressBarComponent != null)
            await progressBarComponent.ShowProgressAsync(data.FromPoint, data.ToPoint, mission.StartPoint, mission.TargetPoint);
        if (HasLanded(data, mission))
            await landedScenario.ExecuteCommandsSafe();
    }

    public Task ShowUncompletedMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        GenericProgressUtility.IsUncompletedMission(data, mission) ? uncompletedMissionScenario.ExecuteCommandsSafe() : Task.CompletedTask;

    public Task ShowCompleteMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        GenericProgressUtility.IsCompletedMission(data, mission)
            ? Task.WhenAll(completeMissionScenario.ExecuteCommandsSafe(), rewardComponent?.CompleteMission() ?? Task.CompletedTask)
            : Task.CompletedTask;

    /// <summary>Chooses the motion: down, off the ground, or further up.</summary>
    internal static ScenarioBase? ScriptOf(
        GenericProgressMissionBarComponentData data, GenericProgressMission mission,
        ScenarioBase? fall, ScenarioBase? liftOff, ScenarioBase? goUp)
    {
        if (data.ToPoint == data.FromPoint)
            return null;
        if (data.ToPoint < data.FromPoint)
            return fall;
        return data.FromPoint == mission.StartPoint ? liftOff : goUp;
    }

    /// <summary>A fall has ended here.</summary>
    internal static bool HasLanded(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        data.ToPoint < data.FromPoint && data.ToPoint == mission.StartPoint && data.EndIndex == mission.MissionIndex;

    protected override void OnEnable() => ShowIdle();

    private void ShowIdle()
    {
        if (_data is not { } data || !SceneObject.ActiveInHierarchy)
            return;
        if (data.Progress < data.Target)
            idleUncompletedMissionScenario.ExecuteSafe();
        else if (!data.IsClaimed)
            idleCompleteMissionScenario.ExecuteSafe();
    }
}

/// <summary>Which look each mission's place has, and where that lies on the track.</summary>
public sealed class GenericProgressScrollItems(
    GenericProgressScrollItems.Template? startItem, GenericProgressScrollItems.Template? endItem,
    params GenericProgressScrollItems.Template[] loopItems)
{
    /// <summary>Makes items of one look. The first one is only used for measuring, and never shown.</summary>
    public sealed class Template(Func<GenericProgressScrollItem> make)
    {
        public GenericProgressScrollItem Pattern => field ??= make();
        public GenericProgressScrollItem Make() => make();
    }

    public Template? GetItem(int itemsCount, int index) =>
        index <= 0 && startItem != null ? startItem
        : index >= itemsCount - 1 && endItem != null ? endItem
        : loopItems.Length == 0 ? startItem
        : loopItems[Math.Max(index - 1, 0) % loopItems.Length];

    /// <summary>
    /// Returns the distance from the beginning of the track to a mission's place. If the index is the number of
    /// missions, that is the length of the whole track.
    /// </summary>
    public Vector2 GetItemPosition(int itemsCount, int index, bool vertical)
    {
        var length = 0f;
        for (var i = 0; i < index; i++)
            length += LengthOf(itemsCount, i, vertical);
        return vertical ? new(0, length) : new(length, 0);
    }

    public float LengthOf(int itemsCount, int index, bool vertical)
    {
        var size = GetItem(itemsCount, index) is { } template ? Placing.RectOf(template.Pattern).Size : default;
        return vertical ? size.Y : size.X;
    }

    /// <param name="itemsCount">The number of missions.</param>
    /// <param name="index">The mission.</param>
    /// <param name="vertical">The direction of the track.</param>
    /// <param name="start">Whether the figure stands at the mission's start or at its end.</param>
    public Vector2 GetCharacterPosition(int itemsCount, int index, bool vertical, bool start)
    {
        var pattern = GetItem(itemsCount, index)?.Pattern;
        return GetItemPosition(itemsCount, index, vertical) + ((start ? pattern?.CharacterStartOffset : pattern?.CharacterEndOffset) ?? default);
    }
}
