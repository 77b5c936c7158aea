using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using static Nelvora.Engine.Canvases.CanvasRenderer;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>All sets in a ring, side by side. A swipe moves by exactly one page.</summary>
public sealed class SetsHolderScrollerView : RecyclingList<SetViewData>
{
    private const float TurnSeconds = 0.3f, Rest = 60;

    private readonly Listeners _signals = new();
    private int _page;

    public SetsHolderScrollerView(float height) : base(static _ => new SetPopupView(), static _ => DesignWidth)
    {
        IsHorizontal = true;
        Loops = true;
        Gap = 40;
        Group(DesignWidth, height).With(this);
    }

    /// <summary>Carries the position of the visible set.</summary>
    public event Action<int>? SetScreenChanged;

    /// <summary>Carries the position of the set that the player has left.</summary>
    public event Action<int>? SetScreenSnapped;

    private SetViewData Current => SetAt(Nearest);

    public void Initialize(SetsHolderViewData data)
    {
        SetItems(data.Sets);
        ScrollTo(_page = data.CurrentSetPosition - 1);
    }

    public void ScrollRight() => TurnByArrow(ClickedArrow.Right, 1);
    public void ScrollLeft() => TurnByArrow(ClickedArrow.Left, -1);

    public override void OnBeginDrag(PointerEvent pointer)
    {
        Settle();
        base.OnBeginDrag(pointer);
    }

    /// <summary>A finger that rests at the end leaves the page that is nearest.</summary>
    public override void OnEndDrag(PointerEvent pointer)
    {
        if (!Axis.IsHeld)
            return;
        var speed = Axis.Velocity;
        Axis.LetGo();
        SignalBus.Get<SetNavigationClickedSignal>().Invoke(ClickedArrow.None, SetAt(_page));
        TurnTo(MathF.Abs(speed) < Rest ? Nearest : _page + MathF.Sign(speed));
    }

    public override void OnWheel(float turns)
    {
        if (DragEnabled)
            TurnTo(_page - MathF.Sign(turns));
    }

    protected override void OnWake()
    {
        _signals.Listen<CardsTutorialStepCompletedSignal>((CardsTutorialStepCompletePayload _) => { DragEnabled = false; });
        _signals.Listen<CardsTutorialFinishedSignal>(() => { DragEnabled = true; });
        AtEnd(_signals.End);
    }

    private void TurnByArrow(ClickedArrow arrow, int pages)
    {
        Settle();
        SignalBus.Get<SetNavigationClickedSignal>().Invoke(arrow, Current);
        DragEnabled = false;
        TurnTo(_page + pages);
    }

    private void TurnTo(int page) => ScrollTo(page, seconds: TurnSeconds, arrived: () =>
    {
        DragEnabled = true;
        Settle();
    });

    /// <summary>Wherever the pages have come to rest, or were caught on their way.</summary>
    private void Settle()
    {
        if (Nearest == _page)
            return;
        var left = SetAt(_page);
        _page = Nearest;
        SetScreenSnapped?.Invoke(left.Position);
        SetScreenChanged?.Invoke(Current.Position);
        SignalBus.Get<SetFocusedSignal>().Invoke("set_page", Current);
    }

    private SetViewData SetAt(int page) => Items[(page % Items.Count + Items.Count) % Items.Count];
}
