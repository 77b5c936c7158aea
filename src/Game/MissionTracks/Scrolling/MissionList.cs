using Nelvora.Engine.Motion;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Makes only those places of a track that are in sight. The first lies at the bottom, or at the left.</summary>
public sealed class MissionList(ScrollView view, GenericProgressScrollItems items) : Component
{
    private readonly Dictionary<int, (GenericProgressScrollItem Cell, GenericProgressScrollItems.Template Template)> _shown = [];
    private readonly Dictionary<GenericProgressScrollItems.Template, Stack<GenericProgressScrollItem>> _spare = [];
    private Action<IGenericProgressScrollItem, int> _fill = static (_, _) => { };
    private int _count;

    public Margins Padding { get; init; }
    public ScrollView View => view;
    public GenericProgressScrollItems Items => items;
    public bool IsVertical => view.IsVertical;

    /// <summary>How far the nearer edge of the view is from the beginning of the track.</summary>
    public float Position => IsVertical ? Length - Sight - view.Y.Position : view.X.Position;

    private float Before => IsVertical ? Padding.Bottom : Padding.Left;
    private float Sight => IsVertical ? Placing.RectOf(view).Size.Y : Placing.RectOf(view).Size.X;
    private float Length => IsVertical ? view.Content.Size.Y : view.Content.Size.X;

    public void Initialize(int count, int startIndex, Action<IGenericProgressScrollItem, int> fill)
    {
        foreach (var index in _shown.Keys.ToArray())
            Recycle(index);
        _count = count;
        _fill = fill;
        FitContent();
        Scroll(PlaceOf(startIndex));
        Refresh();
    }

    public GenericProgressScrollItem? GetScrollItem(int index) => _shown.TryGetValue(index, out var entry) ? entry.Cell : null;

    /// <summary>Makes the content as long as the whole track.</summary>
    public void FitContent()
    {
        var length = items.GetItemPosition(_count, _count, IsVertical);
        view.Content.SizeDelta = IsVertical
            ? view.Content.SizeDelta with { Y = length.Y + Padding.Top + Padding.Bottom }
            : view.Content.SizeDelta with { X = length.X + Padding.Left + Padding.Right };
    }

    public void Scroll(float position) => view.JumpTo(IsVertical ? new(0, Length - Sight - position) : new(position, 0));

    public Task JumpTo(int index, float seconds, Ease ease) => ScrollTo(PlaceOf(index), seconds, ease);

    /// <summary>Scrolls to a mission, but not so far that the end of an earlier one leaves the view.</summary>
    /// <param name="index">The mission.</param>
    /// <param name="earlier">The earlier mission.</param>
    /// <param name="part">How much of the earlier mission stays in view.</param>
    /// <param name="seconds">The duration.</param>
    /// <param name="ease">The easing.</param>
    /// <param name="farthest">The last position to which the track may scroll.</param>
    public Task JumpTo(int index, int earlier, float part, float seconds, Ease ease, float farthest) =>
        ScrollTo(Math.Min(Math.Min(PlaceOf(index), farthest), StartOf(earlier + 1) - part), seconds, ease);

    /// <summary>How far a mission's end is from the nearer edge of the view.</summary>
    public float EndInView(int index) => StartOf(index + 1) - Position;

    protected override void OnWake()
    {
        view.Moved += OnMoved;
        AtEnd(() => view.Moved -= OnMoved);
    }

    private void OnMoved(Vector2 _) => Refresh();

    /// <summary>Where a mission's place stands in the middle.</summary>
    private float PlaceOf(int index) =>
        Math.Clamp(
            StartOf(index) + (items.LengthOf(_count, index, IsVertical) - Sight) / 2 + (items.GetItem(_count, index)?.Pattern.Offset ?? 0),
            0,
            MathF.Max(Length - Sight, 0));

    private float StartOf(int index)
    {
        var place = items.GetItemPosition(_count, index, IsVertical);
        return Before + place.X + place.Y;
    }

    private Task ScrollTo(float position, float seconds, Ease ease)
    {
        // If the list already stands at its goal, no animation is needed, and the player may scroll by hand at once.
        if (seconds > 0 && MathF.Abs(position - Position) > 1)
            return Move.Value(Position, position, seconds, Scroll).Ease(ease).For(SceneObject).Done;
        Scroll(position);
        return Task.CompletedTask;
    }

    private void Refresh()
    {
        for (var i = 0; i < _count; i++)
        {
            var isSeen = StartOf(i) < Position + Sight && StartOf(i) + items.LengthOf(_count, i, IsVertical) > Position;
            if (isSeen && !_shown.ContainsKey(i))
                Show(i);
            else if (!isSeen && _shown.ContainsKey(i))
                Recycle(i);
        }
    }

    private void Show(int index)
    {
        if (items.GetItem(_count, index) is not { } template)
            return;
        if (_spare.TryGetValue(template, out var spare) && spare.TryPop(out var cell))
            cell.SceneObject.Active = true;
        else
            view.Content.SceneObject.Add((cell = template.Make()).SceneObject);
        var rect = Placing.RectOf(cell);
        rect.SetAnchor(IsVertical ? new(0.5f, 0) : new(0, 0.5f));
        rect.Hold = rect.AnchorMin;
        rect.AnchoredPosition = IsVertical ? new(0, StartOf(index)) : new(StartOf(index), 0);
        // Behind the character that moves along the track.
        cell.SceneObject.SiblingIndex = 0;
        _shown.Add(index, (cell, template));
        _fill(cell, index);
    }

    private void Recycle(int index)
    {
        _shown.Remove(index, out var entry);
        entry.Cell.SceneObject.Active = false;
        if (!_spare.TryGetValue(entry.Template, out var spare))
            _spare.Add(entry.Template, spare = new());
        spare.Push(entry.Cell);
    }
}

/// <summary>The missions of a track, one after the other.</summary>
public sealed class GenericProgressScrollComponent(MissionList controller) : GenericProgressScrollComponentBase
{
    private int _startIndex;

    public bool jumpEnabled { get; init; } = true;

    public override void Initialize(int itemsCount, int currentIndex, int startIndex, Action<IGenericProgressScrollItem, int> onInitializeItemData)
    {
        _startIndex = startIndex;
        controller.Initialize(itemsCount, startIndex, onInitializeItemData);
    }

    public override Task JumpTo(int index, float seconds, Ease ease) => jumpEnabled ? controller.JumpTo(index, seconds, ease) : Task.CompletedTask;

    public override Task ShowProgress(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        controller.GetScrollItem(data.MissionIndex)?.ShowProgress(data, mission) ?? Task.CompletedTask;

    public override Task ShowUncompletedMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        controller.GetScrollItem(data.MissionIndex)?.ShowUncompletedMission(data, mission) ?? Task.CompletedTask;

    public override Task ShowCompleteMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) =>
        controller.GetScrollItem(data.MissionIndex)?.ShowCompleteMission(data, mission) ?? Task.CompletedTask;

    public override void ShowRewardRevealAnimation() => controller.GetScrollItem(_startIndex)?.ShowTooltip();
}
