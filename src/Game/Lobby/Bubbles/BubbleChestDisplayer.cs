/*
 * Fills a row with a view for each gift and a plus between neighbours, then opens the bubble at
 * the place given and reports it. The views and pluses are kept in two lists so that Clear can
 * destroy them, both before the next chest is displayed and when the bubble returns to its
 * manager.
 */
using Core.Signal;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Bubbles;

/// <summary>Shows the contents of a chest: one gift plus another.</summary>
public sealed class BubbleChestDisplayer : BubbleDisplayer
{
    private readonly SceneObject itemsContainer;
    private readonly List<SimpleGiftDataViewer> itemObjects = [];
    private readonly List<SceneObject> plusObjects = [];

    public BubbleChestDisplayer() : this(Row(10)) { }

    /// <summary>
    /// Takes the row as a parameter so that the base class and itemsContainer get the same object.
    /// </summary>
    private BubbleChestDisplayer(SceneObject row) : base(Flow.Row, 0, row)
    {
        itemsContainer = row;
        // The amounts hang out below.
        row.Get<LayoutGroup>()!.Padding = new Margins(0, 0, 0, 18);
    }

    public void Display(BubbleChestDisplayerInfo info, TooltipAnalyticData tooltipAnalyticData)
    {
        Clear();
        foreach (var gift in info.giftList)
        {
            // The view is listed only after this check, so the first gift gets no plus: three
            // gifts give two.
            if (itemObjects.Count > 0)
                AddPlus();
            var view = new SimpleGiftDataViewer();
            itemsContainer.Add(view.SceneObject);
            view.Initialize(gift);
            itemObjects.Add(view);
        }
        Open(info.transform, info.anchoredPosition, info.bubbleAnchor);
        SignalBus.Get<TooltipOpenEventSignal>().Invoke(tooltipAnalyticData, info.giftList);
    }

    public override void ReturnToManager(SceneObject managerTransform)
    {
        base.ReturnToManager(managerTransform);
        Clear();
    }

    private void AddPlus()
    {
        var plus = Label("+", LargeInk, 50).SceneObject;
        itemsContainer.Add(plus);
        plusObjects.Add(plus);
    }

    private void Clear()
    {
        // The query reads both lists while the loop runs, so they may be emptied only afterwards.
        foreach (var part in itemObjects.Select(static view => view.SceneObject).Concat(plusObjects))
            part.DestroyNow();
        itemObjects.Clear();
        plusObjects.Clear();
    }
}
