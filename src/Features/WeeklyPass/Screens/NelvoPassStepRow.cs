using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPass.Scripts.Logic.Data.DataModels;
using Modules.NelvoPassPremium.Scripts.Logic.Data;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <param name="IsReached">Only once the player has seen the step being reached.</param>
/// <param name="IsAhead">True if other steps come first. The step that takes cups now is highlighted.</param>
/// <param name="IsFree">Whether players get it without buying anything.</param>
/// <param name="Premium">Null without the premium pass.</param>
public sealed record WeeklyPassRowData(
    int Index, bool IsReached, bool IsAhead, bool IsFree, NelvoPassStep Step,
    NelvoPassStepUserHistory History, PremiumPassStep? Premium, PremiumPassUserHistory? PremiumHistory)
{
    public bool HasPrize => IsReached
        && (History is { isUnlocked: true, isClaimed: false } || (Premium != null && PremiumHistory is { isUnlocked: true, isClaimed: false }));
}

/// <summary>One step: its number, or a check once it is reached, its reward, and beside that the reward of the premium pass.</summary>
public sealed class NelvoPassStepRow : Component, IRow<WeeklyPassRowData>
{
    private const float Width = 920, Height = 168, HeightOfTwo = 228, Gap = 16,
        SeparatorHeight = 12, SeparatorPlace = -(Gap + SeparatorHeight) / 2, Number = 96, Full = Width - Number - 30,
        Half = (Full - 16) / 2, PremiumColumn = 6, OwnColumn = PremiumColumn + 16 + Half;

    private readonly LocalizedText _ahead = Tag("", Number, Violet, Number), _reached = Tag("", Number, Green, Number);
    private readonly NelvoPassGiftGroup _free, _locked, _half, _premium;
    private readonly CanvasGroup _distance = new();

    /// <summary>They frame the step that takes cups now.</summary>
    private readonly SceneObject _above = Separator(), _below = Separator();
    private Tween<float>? _separators;
    private NelvoPassGiftGroup _own;
    private WeeklyPassRowData _data = null!;

    /// <param name="claim">Called to claim a reward. The flag is true for the premium pass's reward.</param>
    /// <param name="buy">Called when a lock is pressed, with the same flag.</param>
    public NelvoPassStepRow(Action<WeeklyPassRowData, bool> claim, Action<WeeklyPassRowData, bool> buy)
    {
        NelvoPassGiftGroup Make(Look look, float width, bool isPremium) =>
            new(look, width < Full ? HeightOfTwo : Height, width, isNarrow: width < Full, () => claim(_data, isPremium), () => buy(_data, isPremium));
        _free = Make(Sky, Full, isPremium: false);
        _locked = Make(Gold, Full, isPremium: false);
        _half = Make(Sky, Half, isPremium: false);
        _premium = Make(Lilac, Half, isPremium: true);
        _own = _free;
        _reached.Whole.Add(Icon("check", 64).At(0, 0).SceneObject);
        var step = Group(
            Width, Height, _ahead.Left(4), _reached.Left(4), _free.Right(6),
            _locked.Right(6), _half.Right(OwnColumn), _premium.Right(PremiumColumn));
        step.Add(_distance);
        Group(Width, Height, step.At(0, 0), _above.Top(SeparatorPlace), _below.Bottom(SeparatorPlace)).With(this);
        Pressable(_ahead.Whole, "step", () => Bubble.Say(_ahead.Whole, "NELVO_PASS_STAGE_NUMBER_TEXT"));
    }

    /// <summary>
    /// The distance from one row to the next. Rows with two prizes are higher, since their buttons are below the prizes. Four of them fill the list.
    /// </summary>
    public static float PitchOf(WeeklyPassRowData data) => Gap + (data.Premium == null ? Height : HeightOfTwo);

    /// <summary>The headings above the two columns of prizes.</summary>
    public static SceneObject Heads(float height)
    {
        LocalizedText own = Label("NELVO_PASS_NAME", RibbonWords.On(Blue), Half - 80),
            premium = Label("PREMIUM_PASS_NAME", RibbonWords.On(Violet), Half - 80);
        Alike(own, premium);
        return Group(
            Width, height, Card(Blue, Half, height, own.At(0, 3)).Right(OwnColumn),
            Card(Violet, Half, height, premium.At(0, 3)).Right(PremiumColumn));
    }

    public void SetData(WeeklyPassRowData data)
    {
        _data = data;
        Placing.RectOf(SceneObject).SizeDelta = new(Width, PitchOf(data) - Gap);
        _distance.Alpha = data.IsAhead ? 0.6f : 1;
        _separators?.Kill();
        FillSeparators(data is { IsReached: false, IsAhead: false } ? 1 : 0);
        _ahead.SetNonLocalizedText($"{data.Index}");
        _ahead.Whole.Active = !data.IsReached;
        _reached.Whole.Active = data.IsReached;
        _own = data.Premium != null ? _half : data.IsFree ? _free : _locked;
        foreach (var gift in (ReadOnlySpan<NelvoPassGiftGroup>)[_free, _locked, _half, _premium])
            gift.SceneObject.Active = gift == _own || (gift == _premium && data.Premium != null);
        _own.Show(data.Step.rewardInfo, data.Index, data.History.isUnlocked, data.IsReached, data.History.isClaimed);
        if (data is { Premium: { } premium, PremiumHistory: { } history })
            _premium.Show(premium.rewardInfo, data.Index, history.isUnlocked, data.IsReached, history.isClaimed);
    }

    /// <param name="isPremium">Which of the two passes was bought.</param>
    public void PlayUnlockAnimation(bool isPremium)
    {
        if (isPremium || !_data.IsFree)
            (isPremium ? _premium : _own).PlayUnlockAnimation();
    }

    /// <summary>The bars around the step fill from the middle, or empty towards it.</summary>
    public void PlaySeparatorAnimation(float from, float to, float seconds) =>
        _separators = Move.Value(from, to, seconds, FillSeparators).Ease(Ease.InOutSine).For(this);

    public void PlayCollectAnimation(bool isPremium) => (isPremium ? _premium : _own).PlayCollectAnimation();
    public void PlayStepCompletedAnimation(float seconds) => PartMotion.Of(_reached.Whole).Scale(1, seconds).From(new(1.5f)).Ease(Ease.OutQuad);

    private void FillSeparators(float share)
    {
        foreach (var bar in (ReadOnlySpan<SceneObject>)[_above, _below])
        {
            bar.Active = share > 0;
            bar.Transform.LocalScale = new(share, 1, 1);
        }
    }

    private static SceneObject Separator()
    {
        var bar = Group(Full + Number, SeparatorHeight);
        bar.Add(new Image { Sprite = Surfaces.Filling(Orange, SeparatorHeight), Mode = ImageMode.Sliced });
        return bar;
    }
}
