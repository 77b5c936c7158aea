/*
 * Turns a warning, asked for by a direct call or by a WarningSignal, into a run of the single
 * banner. Each request first resets the banner with the shared settings and then plays it. On
 * waking, the view sets its canvas order and starts to listen.
 */
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;

namespace Nelvora.Game.Screens;

/// <summary>The place and the speed of the banner.</summary>
public sealed class WarningNotificationManagerSO
{
    public Vector2 startPosition = new(0, -120), finalPos = new(0, 260);
    public float popInTime = 0.25f, riseDuration = 2.6f, fadeOutDuration = 0.35f;
    public Ease popInEase = Ease.OutBack;
    public AnimationCurve riseEase = AnimationCurve.EaseInOut(0, 0, 1, 1);
}

/// <summary>Shows short warnings above everything but the curtain.</summary>
public sealed class WarningNotificationManager : GameView
{
    private readonly Canvas canvas;
    private readonly WarningNotificationManagerSO warningSO = new();
    /// <summary>
    /// There is one banner and no queue, so a newer warning replaces the one on screen.
    /// </summary>
    private readonly WarningNotification warningNotification = new();

    [Template("WarningNotificationManager")]
    public WarningNotificationManager()
    {
        var rect = new RectTransform();
        rect.Stretch();
        var root = new SceneObject("Warnings", rect);
        canvas = root.Add(new Canvas());
        root.Add(warningNotification.Whole).With(this);
    }

    public void NotifyWarnMessage(string key)
    {
        // The order matters: initializing stops the old animation and hides the banner, while
        // playing shows it again.
        warningNotification.Initialize(warningSO, key);
        warningNotification.PlayAnimation();
    }

    public void WarnMessageWithOutTranslation(string text)
    {
        warningNotification.InitializeWithOutTranslation(warningSO, text);
        warningNotification.PlayAnimation();
    }

    public void InitializeForTheGameStart()
    {
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = 99;
    }

    protected override void OnWake()
    {
        InitializeForTheGameStart();
        // The signal carries a translation key. Text that is already final has to go through
        // WarnMessageWithOutTranslation.
        Listen<WarningSignal>(OnWarnMessageWithSignal);
    }

    private void OnWarnMessageWithSignal(WarnMessage message) => NotifyWarnMessage(message.translationKey);
}
