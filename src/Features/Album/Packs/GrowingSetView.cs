/*
 * Draws one row for a set that gets new cards: its picture, name, progress bar and rewards, and a
 * word when it is nearly full. The popup creates it with the number of cards still on their way
 * and calls Take when a star reaches Goal. Take raises _collected, moves the bar and lets
 * ShowProgress choose how the row looks: plain, nearly full or complete.
 */
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>How far a set is, and what it pays. New cards fly into it, one after the other.</summary>
internal sealed class GrowingSetView : Component
{
    private const float Width = 1020;

    /// <summary>When this number of cards or fewer are missing, the number is shown.</summary>
    private const int NearlyFull = 3;

    private readonly SetViewData _set;
    private readonly RewardsHolderView _rewards = new() { _hideInfoIcon = true, EnableTooltipButton = false };
    private readonly ProgressBarComponent _progress;
    private readonly ParticleSystem _sparkles = Sparkles(200);
    private readonly LocalizedText _name, _word;
    private readonly SceneObject _full, _done;
    private int _collected;

    /// <param name="set">The set as it is now.</param>
    /// <param name="coming">How many of its cards are still flying here.</param>
    /// <param name="height">The available height.</param>
    public GrowingSetView(SetViewData set, int coming, float height)
    {
        const float picture = 22;
        var (pictureHeight, line) = (height * 0.74f, height * 0.21f);
        var words = picture + pictureHeight * 111 / 121 + 18;
        _set = set;
        _rewards.PictureSize = MathF.Min(88, height * 0.62f);
        // The set already counts the new cards, so those on their way are taken off, and Take adds
        // them again one by one. With 9 cards, 7 collected and 2 coming, the row starts at 5; the
        // first star makes it 6, and the word appears with 3 to go.
        _collected = set.CollectedCards.Value - coming;
        Goal = Group(pictureHeight * 111 / 121, pictureHeight, Group(0, 0).At(0, 0));
        Goal.Add(new Image { KeepsAspect = true });
        Goal.Add(new AsyncImage()).Load(set.SetComponentAsset);
        _name = Label("", Ink.At(MathF.Max(46, height * 0.28f)), 550, align: -1);
        _name.SetLocalization(set.LocalizationKey ?? "", "Set Name");
        // The empty group is the first child of Goal, so the sparkles come behind the pictures.
        Goal.Child(0).Add(_sparkles);
        Card(Cream, Width, height,
            _full = Card(Gold, Width, height).At(0, 0).Off(),
            Goal.Left(picture),
            _name.Left(words, line),
            CountingBar(570, height * 0.36f, out _progress, Green).Left(words - 4, -line),
            _rewards.Right(44, height * 0.06f),
            _done = Icon("check", 92).Right(50).SceneObject.Off(),
            (_word = Tag("", 308, Pink, MathF.Max(54, height * 0.32f))).Whole.Left(words + 266, line + 4).Off())
            .With(this);
        _rewards.SceneObject.Add(new FittingWidth(210));
        _progress.SetProgress(_collected, 0, set.CardsData.Count);
        ShowProgress();
    }

    /// <summary>The target of its cards.</summary>
    public SceneObject Goal { get; }

    protected override void OnWake() => _rewards.SetRewards(_set.Rewards, default);

    /// <summary>Counts one arriving card, and completes when that has been shown.</summary>
    public async Task Take()
    {
        AlbumSounds.Play(SoundFxType.CoinArrived);
        _sparkles.Play();
        _ = PartMotion.Of(Goal).Scale(1, 0.3f).From(new Vector2(1.35f));
        // Raised before the wait, because another star can arrive while the bar still moves; each
        // call then shows its own step.
        _collected++;
        await _progress.UpdateProgressAsync(_collected - 1, _collected, 0, _set.CardsData.Count);
        if (!IsDestroyed)
            ShowProgress();
    }

    private void ShowProgress()
    {
        var missing = _set.CardsData.Count - _collected;
        // A complete row turns gold and shows the check in place of the rewards.
        _full.Active = missing == 0;
        _done.Active = missing == 0;
        _rewards.SceneObject.Active = missing > 0;
        if (missing > NearlyFull)
            return;
        // From now on, they share a line.
        var name = Placing.RectOf(_name.SceneObject);
        // The word begins 266 after the start of the name, so a name of 244 leaves a gap of 22.
        name.SizeDelta = name.SizeDelta with { X = 244 };
        if (missing > 0)
            _word.SetLocalization("cards_set_missing_text", "Only {0} to go!", missing);
        else
            _word.SetLocalization("Set complete!", "Set complete!");
        PartMotion.Of(_word.Whole).Scale(1, 0.3f).From(Vector2.Zero).Ease(Ease.OutBack);
    }
}
