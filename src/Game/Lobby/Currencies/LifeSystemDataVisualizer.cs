/*
 * Shows the lives as a heart with a number and a text beside it: a countdown, or a word when
 * nothing is missing. EachFrame reads LifeSystemData, and Show redraws only if something differs
 * from the last values shown. A press on the bar or on the plus leads to GetMoreLife. Arriving
 * hearts come in as an event and only cause sound, sparkles and a jump; the number itself follows
 * from the data.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Engine.Particles;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lives;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Currencies;

/// <summary>How many lives the player has, and when the next one comes.</summary>
public sealed class LifeSystemDataVisualizer : Component, IEachFrame
{
    private static readonly SecondsToWatchFormatHandler Watch = new();

    private readonly LocalizedText _count, _countDown;
    private readonly SceneObject _limitless, _addLifeButton;
    private readonly Button _bar;
    private readonly ParticleSystem _sparkles;
    private readonly Punch _punch;
    private bool isEnabled;
    /// <summary>
    /// What is on display now. It begins with -1 for lives and seconds, so the first active frame
    /// differs from it and fills the texts.
    /// </summary>
    private (int Lives, bool IsLimitless, int Seconds) _shown = (-1, false, -1);

    public LifeSystemDataVisualizer(float width)
    {
        _countDown = Counter("heart", "Full", width);
        Whole = _countDown.Whole.With(this);
        _bar = Pressable(Whole, Whole.Name, GetMoreLife);
        Whole.Add((_count = Label("", Number.On(Red), 90)).Left(-40, 3));
        Whole.Add(_limitless = Icon("infinity", 64).Left(-26).SceneObject);
        Whole.Add(Touchable(Group(width, 112)).At(0, 0));
        // The plus does the same as the bar, and Show switches both together.
        Whole.Add(_addLifeButton = IconButton("plus", GetMoreLife, Green, 80).Right(-30, 1).SceneObject);
        _sparkles = CoinVisualizer.SparklesAt(Whole);
        _punch = new Punch(Whole);
    }

    public override SceneObject Whole { get; }

    /// <summary>The place where lives that fly in land.</summary>
    public Transform heartImage => Whole.Child(0).Transform;

    public void Activate()
    {
        isEnabled = true;
        Whole.Active = true;
    }
    /// <summary>
    /// Stops the refreshing too. After the next Activate, the first frame compares with the old
    /// values and catches up.
    /// </summary>
    public void Deactivate()
    {
        isEnabled = false;
        Whole.Active = false;
    }

    /// <summary>Opens the shop for lives, if any is missing.</summary>
    public void GetMoreLife()
    {
        // With limitless or full lives there is nothing to get, so the press has no effect.
        if (LifeSystemData.IsInLimitlessLife() || LifeSystemData.IsLivesFull())
            return;
        // Opens the popup only if the screens exist, the store isn't open and the popup isn't
        // already there, so repeated presses don't stack it.
        if (UIContainer.Instance is { screenManager: { } screens } all
            && !all.IsStoreActive()
            && !screens.IsScreenActive(ShowNoLivesLeftPopupCommand.PopupName))
            new ShowNoLivesLeftPopupCommand(LifeSystemData.IsLiveEmpty()).Execute();
    }

    public void EachFrame()
    {
        if (!isEnabled)
            return;
        var isLimitless = LifeSystemData.IsInLimitlessLife();
        // The time left of the limitless period, or the time until the next life. Full lives count
        // as 0, which keeps the value still and avoids redrawing.
        var seconds = isLimitless
            ? LifeSystemData.GetTimeLeftForLimitlessLife() : LifeSystemData.IsLivesFull() ? 0 : LifeSystemData.GetTimeLeftForClaimLife();
        var now = (LifeSystemData.CurrentLifeCount, isLimitless, seconds);
        // With 3 lives, going from 90 to 89 seconds redraws once; the other frames within that
        // second change nothing.
        if (now != _shown)
            Show(_shown = now);
    }

    /// <summary>
    /// Listens from waking to being destroyed, independent of Activate and Deactivate.
    /// </summary>
    protected override void OnWake() => EventManager.OnHeartArrived += OnHeartArrived;
    protected override void OnDestroy() => EventManager.OnHeartArrived -= OnHeartArrived;

    private void Show((int Lives, bool IsLimitless, int Seconds) now)
    {
        _count.Whole.Active = !now.IsLimitless;
        _limitless.Active = now.IsLimitless;
        // The whole bar leads to more lives, and so it only gives way to a finger when there are any to get.
        _bar.Interactable = _addLifeButton.Active = !now.IsLimitless && !LifeSystemData.IsLivesFull();
        _count.SetNonLocalizedText($"{now.Lives}");
        // Full lives show a translated word. Otherwise a time is shown, with one format for the
        // limitless period and another for the wait for a life.
        if (!now.IsLimitless && LifeSystemData.IsLivesFull())
            _countDown.SetLocalization("Full", "Full");
        else
            _countDown.SetNonLocalizedText(now.IsLimitless ? Watch.Format(now.Seconds) : SecondsToDigitalWatchFormatHandler.Format(now.Seconds));
    }

    private void OnHeartArrived()
    {
        SoundManager.Instance?.PlaySoundFx(SoundFxType.CoinArrived, 0, isLooping: false);
        _punch.Play();
        _sparkles.Play();
        VibrationManager.VibrateLight();
    }
}
