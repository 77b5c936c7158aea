using Nelvora.Engine.Motion;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>A part of the track's list that shows one mission.</summary>
public interface IGenericProgressScrollItem
{
    void UpdateData(GenericProgressScrollItemData data);
}

/// <summary>A part of a track that is longer than the screen: its missions, or who walks along them.</summary>
public abstract class GenericProgressScrollComponentBase : Component
{
    /// <param name="itemsCount">The number of missions.</param>
    /// <param name="currentIndex">The current mission.</param>
    /// <param name="startIndex">The mission that is in view first.</param>
    /// <param name="onInitializeItemData">Fills an item with the data of a mission.</param>
    public abstract void Initialize(int itemsCount, int currentIndex, int startIndex, Action<IGenericProgressScrollItem, int> onInitializeItemData);
    public abstract Task JumpTo(int index, float seconds, Ease ease);
    public abstract Task ShowProgress(GenericProgressMissionBarComponentData data, GenericProgressMission mission);

    /// <summary>Shows that the player has fallen back, so that a completed mission is open again.</summary>
    public abstract Task ShowUncompletedMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission);
    public abstract Task ShowCompleteMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission);

    /// <summary>Lets the player see what there is to win.</summary>
    public abstract void ShowRewardRevealAnimation();
}

/// <summary>Several parts that move together.</summary>
public sealed class GenericProgressScrollComponents(params GenericProgressScrollComponentBase[] scrolls) : GenericProgressScrollComponentBase
{
    public override void Initialize(int itemsCount, int currentIndex, int startIndex, Action<IGenericProgressScrollItem, int> onInitializeItemData) =>
        Array.ForEach(scrolls, scroll => scroll.Initialize(itemsCount, currentIndex, startIndex, onInitializeItemData));

    public override Task JumpTo(int index, float seconds, Ease ease) => All(scroll => scroll.JumpTo(index, seconds, ease));
    public override Task ShowProgress(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        All(scroll => scroll.ShowProgress(data, mission));
    public override Task ShowUncompletedMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        All(scroll => scroll.ShowUncompletedMission(data, mission));
    public override Task ShowCompleteMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        All(scroll => scroll.ShowCompleteMission(data, mission));
    public override void ShowRewardRevealAnimation() => Array.ForEach(scrolls, static scroll => scroll.ShowRewardRevealAnimation());

    private Task All(Func<GenericProgressScrollComponentBase, Task> show) => Task.WhenAll(scrolls.Select(show).ToList());
}
