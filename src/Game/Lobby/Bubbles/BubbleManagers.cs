/*
 * Receives requests for bubbles as signals and keeps one bubble open per manager. A request runs
 * through Display, where TryBegin closes the previous bubble and notes the info; then the bubble
 * chosen for that info shows itself. OnUserClickDown hears each press separately, closes the open
 * bubble and remembers that it did. The base class holds this sequence, while the subclasses
 * decide which signal to listen to and which bubble belongs to an info. Bubbles are created on
 * first use and kept for later ones.
 */
using Core.Signal;
using Logger.Services;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Bubbles;

/// <summary>Opens bubbles on request. Any touch closes the open one. A touch on its own target doesn't open it again.</summary>
public abstract class BubbleManager<T, TInfo> : SceneSingleton<T> where T : BubbleManager<T, TInfo> where TInfo : class
{
    /// <summary>
    /// The latest request that was accepted, null before the first. It stays after closing, both to
    /// find its bubble and to recognise a second touch on the same target.
    /// </summary>
    private TInfo? _lastInfo;
    /// <summary>
    /// Tells whether the latest press closed a bubble. It holds until the next press.
    /// </summary>
    private bool _isUserClickedDownAndReturnedToManager;

    protected BubbleManager() => new SceneObject(typeof(T).Name, new RectTransform { SizeDelta = Vector2.Zero }).With(this);

    /// <summary>Puts the last bubble away.</summary>
    public void ReturnToManager() => GetLastDisplayer()?.ReturnToManager(SceneObject);

    /// <summary>
    /// Must lead to the same bubble that Display opens for this info, since closing finds the open
    /// bubble through it.
    /// </summary>
    protected abstract BubbleDisplayer DisplayerOf(TInfo info);
    private BubbleDisplayer? GetLastDisplayer() => _lastInfo == null ? null : DisplayerOf(_lastInfo);

    /// <summary>Whether the bubble is to be opened now.</summary>
    protected bool TryBegin(TInfo info)
    {
        // A press on the target of an open bubble first closes it in OnUserClickDown. The request
        // that the same touch then causes carries an equal info and is refused, so the bubble
        // stays closed.
        if (_isUserClickedDownAndReturnedToManager && info.Equals(_lastInfo))
            return false;
        // Has to happen before _lastInfo changes, because the old info is the only way to the old
        // bubble.
        if (GetLastDisplayer() is { IsActive: true })
            ReturnToManager();
        _lastInfo = info;
        return true;
    }

    /// <summary>Returns the bubble, or a new one if it was destroyed together with its target.</summary>
    protected TDisplayer Living<TDisplayer>(ref TDisplayer? displayer, Func<TDisplayer> create) where TDisplayer : BubbleDisplayer
    {
        if (displayer.Alive())
            return displayer;
        displayer = create();
        // Open moves the bubble on to its target. Until then it belongs to the manager.
        SceneObject.Add(displayer.SceneObject);
        return displayer;
    }

    protected override void OnWake()
    {
        InputManager.UserButtonDownAll += OnUserClickDown;
        AtEnd(() => InputManager.UserButtonDownAll -= OnUserClickDown);
    }

    private void OnUserClickDown(Vector3 position)
    {
        // Read before closing, since ReturnToManager sets IsActive to false.
        _isUserClickedDownAndReturnedToManager = GetLastDisplayer() is { IsActive: true };
        if (_isUserClickedDownAndReturnedToManager)
            ReturnToManager();
    }
}

public sealed class TextBubbleDisplayerManager : BubbleManager<TextBubbleDisplayerManager, BubbleDisplayerInfo>
{
    /// <summary>
    /// One bubble for each kind, because they may differ in text style. Each is null until it is
    /// first needed.
    /// </summary>
    private TextBubbleDisplayer? textBubbleDisplayer, boosterButtonToolTip, _preBoosterButtonToolTipBigText;

    protected override void OnWake()
    {
        base.OnWake();
        Listen<DisplayBubbleMessageSignal>(Display);
    }

    protected override BubbleDisplayer DisplayerOf(BubbleDisplayerInfo info) => GetDisplayer(info);

    private TextBubbleDisplayer GetDisplayer(BubbleDisplayerInfo info)
    {
        switch (info.bubbleTextDisplayKind)
        {
            case BubbleTextDisplayKind.BoosterButtonToolTip:
                return Living(ref boosterButtonToolTip, static () => new TextBubbleDisplayer());
            case BubbleTextDisplayKind.PreBoosterButtonToolTip:
                return Living(ref _preBoosterButtonToolTipBigText, static () => new TextBubbleDisplayer(Ink.At(52)));
            // None and TextBubbleDisplayer mean the ordinary bubble below. Any other kind without
            // a case is logged and gets that bubble too, so a request is still answered.
            case not (BubbleTextDisplayKind.None or BubbleTextDisplayKind.TextBubbleDisplayer):
                CoreLogger.LogError($"GetDisplayer cannot convert displayer kind {info.bubbleTextDisplayKind}", "Global");
                break;
        }
        return Living(ref textBubbleDisplayer, static () => new TextBubbleDisplayer());
    }

    private void Display(BubbleDisplayerInfo info)
    {
        if (TryBegin(info))
            GetDisplayer(info).Display(info);
    }
}

public sealed class DynamicX2TextBubbleDisplayerManager : BubbleManager<DynamicX2TextBubbleDisplayerManager, BubbleDisplayerInfo>
{
    private DynamicX2BubbleDisplayer? dynamicX2BubbleDisplayer;

    protected override void OnWake()
    {
        base.OnWake();
        Listen<DisplayDynamicX2BubbleMessageSignal>(Display);
    }

    protected override BubbleDisplayer DisplayerOf(BubbleDisplayerInfo info) => Displayer;

    /// <summary>
    /// Goes through Living at each reading, so a bubble that was destroyed with its target is
    /// replaced before use.
    /// </summary>
    private DynamicX2BubbleDisplayer Displayer => Living(ref dynamicX2BubbleDisplayer, static () => new DynamicX2BubbleDisplayer());

    private void Display(BubbleDisplayerInfo info)
    {
        if (TryBegin(info))
            Displayer.Display(info);
    }
}

public sealed class BubbleChestDisplayerManager : BubbleManager<BubbleChestDisplayerManager, BubbleChestDisplayerInfo>
{
    /// <summary>
    /// Two bubbles of the same class, kept apart by kind.
    /// </summary>
    private BubbleChestDisplayer? bubbleChestDisplayer, chestToolTip;

    protected override void OnWake()
    {
        base.OnWake();
        Listen<DisplayBubbleChestSignal>(Display);
    }

    protected override BubbleDisplayer DisplayerOf(BubbleChestDisplayerInfo info) => GetDisplayer(info);

    private BubbleChestDisplayer GetDisplayer(BubbleChestDisplayerInfo info)
    {
        if (info.bubbleChestDisplayKind == BubbleChestDisplayKind.ChestToolTip)
            return Living(ref chestToolTip, static () => new BubbleChestDisplayer());
        // As with the text bubbles, an unknown kind is logged and falls back to the ordinary one.
        if (info.bubbleChestDisplayKind is not (BubbleChestDisplayKind.None or BubbleChestDisplayKind.BubbleChestDisplayer))
            CoreLogger.LogError($"GetDisplayer cannot convert displayer kind {info.bubbleChestDisplayKind}", "Global");
        return Living(ref bubbleChestDisplayer, static () => new BubbleChestDisplayer());
    }

    private void Display(BubbleChestDisplayerInfo info, TooltipAnalyticData tooltipAnalyticData)
    {
        if (TryBegin(info))
            GetDisplayer(info).Display(info, tooltipAnalyticData);
    }
}
