/*
 * Moves the player's character along the mission list, leaving the scrolling to the list itself.
 * Initialize stores the number of missions, which all positions depend on, and places the
 * character at the current one. For each part of a movement, ShowProgress first gives the position
 * accessor the two ends of that mission's stretch, then runs the bar from the old points to the
 * new. Scenarios for take-off, falling, landing and milestones are chosen by comparing those
 * points with the mission's limits.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Stores the mission at which the character is.</summary>
public sealed class GenericProgressCharacterComponent : IGenericProgressScrollItem
{
    public GenericProgressScrollItemData? Data { get; private set; }

    public void UpdateData(GenericProgressScrollItemData data) => Data = data;
}

/// <summary>A character at the player's position that moves along the track.</summary>
/// <param name="listScrollView">The missions.</param>
/// <param name="transformPositionAccessor">Puts the character between the places of two missions.</param>
public sealed class GenericProgressScrollCharacterComponent(MissionList listScrollView, TransformPositionAccessor transformPositionAccessor)
    : GenericProgressScrollComponentBase
{
    public const string missionIndex = "Mission_Index";

    private int _itemsCount;

    public ProgressBarComponent? progressBarComponent { get; init; }
    public ScenarioBase? inAirIdleScenario { get; init; }
    public ScenarioBase? landedIdleScenario { get; init; }
    public ScenarioBase? milestoneReachedScenario { get; init; }
    public ScenarioBase? fallingDownScenario { get; init; }
    public ScenarioBase? liftOffScenario { get; init; }
    public ScenarioBase? goUpScenario { get; init; }
    public ScenarioBase? landedScenario { get; init; }
    public List<Animator> characterAnimators { get; init; } = [];

    /// <summary>
    /// The character stands at currentIndex, wherever the view begins, so startIndex is not used.
    /// </summary>
    public override void Initialize(int itemsCount, int currentIndex, int startIndex, Action<IGenericProgressScrollItem, int> onInitializeItemData)
    {
        _itemsCount = itemsCount;
        InitializeScrollSize();
        InitializeCharacter(currentIndex, onInitializeItemData);
    }

    /// <summary>The missions scroll, and take the character along.</summary>
    public override Task JumpTo(int index, float seconds, Ease ease) => Task.CompletedTask;

    public override async Task ShowProgress(GenericProgressMissionBarComponentData data, GenericProgressMission mission)
    {
        SetPosition(mission.MissionIndex);
        // Plays the motion only in the mission where the movement begins: with StartIndex 2,
        // mission 2 starts it and mission 3 doesn't start it again.
        if (data.StartIndex == mission.MissionIndex)
            GenericProgressScrollItem.ScriptOf(data, mission, fallingDownScenario, liftOffScenario, goUpScenario).ExecuteSafe();
        if (progressBarComponent != null)
            await progressBarComponent.ShowProgressAsync(data.FromPoint, data.ToPoint, mission.StartPoint, mission.TargetPoint);
        // True only for a fall that stops exactly at this mission's start. With a StartPoint of
        // 10, falling from 30 to 10 lands, but falling to 15 doesn't.
        if (GenericProgressScrollItem.HasLanded(data, mission))
            await landedScenario.ExecuteCommandsSafe();
    }

    public override Task ShowUncompletedMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) => Task.CompletedTask;

    /// <summary>Only shown where the movement ends.</summary>
    public override Task ShowCompleteMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission)
    {
        // Reaching the target exactly also counts: with totalPoints and TargetPoint both 50, the
        // milestone is shown even if EndIndex is already the next mission.
        if (data.EndIndex != mission.MissionIndex && data.totalPoints != mission.TargetPoint)
            return Task.CompletedTask;
        SetAnimatorsMissionIndex(data.EndIndex);
        return milestoneReachedScenario.ExecuteCommandsSafe();
    }

    public override void ShowRewardRevealAnimation() { }

    private void InitializeScrollSize()
    {
        listScrollView.View.X.Velocity = 0;
        listScrollView.View.Y.Velocity = 0;
        listScrollView.FitContent();
    }

    /// <summary>
    /// Gets the data through the same callback as the places, by way of a temporary item. Strictly
    /// between Start and Target the character is in the air: with 10 and 50, a Progress of 30
    /// floats, while 10 or 50 stands.
    /// </summary>
    private void InitializeCharacter(int currentIndex, Action<IGenericProgressScrollItem, int> onInitializeItemData)
    {
        var place = new GenericProgressCharacterComponent();
        onInitializeItemData(place, currentIndex);
        if (place.Data is not { } data)
            return;
        SetPosition(data.Index);
        SetAnimatorsMissionIndex(data.Index);
        (data.Start < data.Progress && data.Progress < data.Target ? inAirIdleScenario : landedIdleScenario).ExecuteSafe();
        progressBarComponent?.SetProgress(data.Progress, data.Start, data.Target);
    }

    /// <summary>Between the beginnings of this mission and the next; after the last one there is only its end.</summary>
    private void SetPosition(int index)
    {
        transformPositionAccessor.startPosition = GetCharacterPositions(index);
        transformPositionAccessor.endPosition = GetCharacterPositions(index + 1);
    }

    private Vector3 GetCharacterPositions(int index)
    {
        // One past the last index means the end of the last mission: with 5 missions, 4 gives the
        // start of mission 4 and 5 gives its end. The inner Max keeps the upper limit at 0 on an
        // empty track, where Clamp would otherwise throw.
        var place = listScrollView.Items.GetCharacterPosition(
            _itemsCount, Math.Clamp(index, 0, Math.Max(_itemsCount - 1, 0)), listScrollView.IsVertical, start: index < _itemsCount);
        // Places are measured from the beginning of the first one, so the list's padding is added.
        return new(place + new Vector2(listScrollView.Padding.Left, listScrollView.Padding.Bottom), 0);
    }

    private void SetAnimatorsMissionIndex(int index) => characterAnimators.ForEach(animator => animator.Set(missionIndex, index));
}
