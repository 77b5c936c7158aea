/*
 * Shows up to three neighbouring rounds of a tournament and marks the current one with a frame and
 * a head that move together. SetRounds drives everything: it drops rounds that can't start in
 * time, picks the first one to show, fills the slots, and then either places the marker or slides
 * it from the round before. Which of the two happens depends on the last seen round, which is kept
 * in the live-op model and updated at the end.
 */
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>
/// Three rounds of the event, with what each can bring, and a golden frame around the one that the player is in: its head tells which that is.
/// </summary>
public sealed class TournamentRoundsView : Component
{
    private const int _minAmountOfRounds = 3;
    /// <summary>
    /// Pitch, 294, is the distance between the left edges of two slots, and so the way that the
    /// marker moves for one round.
    /// </summary>
    private const float SlotWidth = 270, SlotHeight = 290, Gap = 24, Pitch = SlotWidth + Gap, SlotTop = 30, Border = 13, HeadHeight = 78;

    private static readonly string[] _localizationKeyRounds =
        ["Round {0}", "Round {0}", "Round {0}", "Round {0}", "Round {0}", "Round {0}", "Round {0}"];

    private readonly Slot[] _slots = [new(), new(), new()];
    private readonly SceneObject _frame, _head;
    private readonly LocalizedText _roundCounterCurrentText, _roundCounterNextText, _roundGoalText;
    private readonly ScenarioBase _showNextCounter, _leftCurrentRound, _middleCurrentRound,
        _rightCurrentRound, _leftToMiddleRound, _middleToRightRound;
    private TournamentLiveOpModel? _tournamentLiveOpModel;
    private List<SettingsRoundRewards>? _roundRewards;

    public TournamentRoundsView()
    {
        const float width = 3 * SlotWidth + 2 * Gap;
        SceneObject counter;
        Group(width, 466,
            _frame = Card(Orange, SlotWidth + 2 * Border, SlotHeight + 2 * Border).Top(SlotTop - Border, -Pitch),
            Row(Gap, _slots[0], _slots[1], _slots[2]).Top(SlotTop),
            _head = Card(
                Orange, SlotWidth + 2 * Border, HeadHeight, counter = (_roundCounterCurrentText = HeadWords()).At(0, 0),
                (_roundCounterNextText = HeadWords()).At(0, 0).Off())
                .Top(SlotTop - Border, -Pitch),
            _roundGoalText = Label("Win levels for points! {0} points bring you onto the board.", Ink, width, lines: 2).Bottom(0))
            .With(this);
        _leftCurrentRound = [.. Mark(0, 0)];
        _middleCurrentRound = [.. Mark(1, 0)];
        _rightCurrentRound = [.. Mark(2, 0)];
        // The slide begins after 0.5 and the counter changes after 0.6, so the new number pops up
        // while the marker is already moving.
        _leftToMiddleRound = [Pause(0.5f), .. Mark(1, 0.6f)];
        _middleToRightRound = [Pause(0.5f), .. Mark(2, 0.6f)];
        _showNextCounter = [Pause(0.6f), Hide(counter), Pop(_roundCounterNextText)];

        // Shifts are counted from the leftmost shown slot, where SetRounds puts both parts. Frame
        // and head are separate objects because the slots are added between them, so both need the
        // same shift.
        BaseCommand[] Mark(int place, float seconds) =>
            [Meanwhile(Shift(_frame, x: place * Pitch, seconds: seconds)), Shift(_head, x: place * Pitch, seconds: seconds)];

        static LocalizedText HeadWords() => Label("", Words.On(Orange), SlotWidth - 20);
    }

    public SettingsRoundRewards? GetRoundRewardForIndex(int index) => _roundRewards?.Find(reward => reward.Index == index);
    /// <summary>
    /// Without a model this is 0, which SetRounds takes as nothing seen yet, so no slide is played.
    /// </summary>
    public int GetPreviouslySeenRound() => _tournamentLiveOpModel?.LastSeenRound ?? 0;
    public void SetPreviouslySeenRound(int round) => _tournamentLiveOpModel?.UpdateLastSeenRound(round);

    /// <summary>The first of the three that are shown.</summary>
    public static int FirstShown(int current, int count) =>
        current <= _minAmountOfRounds && (current == 1 || count == _minAmountOfRounds)
            ? 1 : current == count ? Math.Max(count - _minAmountOfRounds + 1, 1) : current - 1;

    public void SetRounds(
        List<TournamentRoundConfigData> rounds, int currentRound, TournamentLiveOpModel? tournamentLiveOpModel,
        int targetPoint, List<SettingsRoundRewards>? roundRewards, TimeSpan timeLeft)
    {
        // Leaves whatever was shown before untouched. UntilEnd also relies on a current round of
        // at least 1, as it looks up the round at count - 1.
        if (currentRound == 0 || rounds.Count < _minAmountOfRounds)
            return;
        // Model and rewards are stored first because the lookups further down read these fields.
        _tournamentLiveOpModel = tournamentLiveOpModel;
        _roundRewards = roundRewards;
        var sorted = UntilEnd([.. rounds.OrderBy(static round => round.Index)], currentRound, timeLeft);
        // A number counted from 1. Of five rounds, current 1 or 2 gives 1, current 3 gives 2, and
        // current 4 or 5 gives 3, so the current round has a neighbour on both sides except at the
        // ends.
        var first = FirstShown(currentRound, sorted.Count);
        // Moves the marker's start to the leftmost visible slot: -294 for three slots, -147 for
        // two and 0 for one.
        foreach (var part in (SceneObject[])[_frame, _head])
            part.Top(SlotTop - Border, -Pitch * (Math.Min(sorted.Count, _minAmountOfRounds) - 1) / 2);
        foreach (var (place, slot) in _slots.Index())
        {
            // UntilEnd may leave fewer than three rounds even though the configuration has more.
            slot.SceneObject.Active = place < sorted.Count;
            if (!slot.SceneObject.Active)
                continue;
            var index = sorted[first + place - 1].Index;
            slot.Show(
                index, index < currentRound, tournamentLiveOpModel?.HasWonRound(index) == true,
                GetRoundRewardForIndex(first + place)?.Rewards?.FirstOrDefault()?.Rewards);
        }
        _roundGoalText.SetLocalization(_roundGoalText.LocalizedKey, _roundGoalText.LocalizedKey, targetPoint);
        // Only a round seen earlier and lower than the current one counts as progress. After
        // seeing 2, current 3 slides; a first visit, with 0, doesn't.
        var isNew = GetPreviouslySeenRound() is >= 1 and var seen && seen < currentRound;
        // Before a slide, the head still shows the previous round. After a jump from 1 to 4 that
        // is 3, not 1.
        SetRound(_roundCounterCurrentText, isNew ? currentRound - 1 : currentRound);
        if (isNew)
        {
            SetRound(_roundCounterNextText, currentRound);
            _showNextCounter.ExecuteSafe();
            PlayNextRound(currentRound - first);
        }
        else
            PlayIdle(currentRound - first);
        // Has to come after the comparison above, or no round would ever count as new.
        SetPreviouslySeenRound(currentRound);
    }

    /// <summary>The rounds without those that could only begin when the event is over.</summary>
    private static List<TournamentRoundConfigData> UntilEnd(List<TournamentRoundConfigData> rounds, int current, TimeSpan timeLeft)
    {
        var count = Math.Min(current, rounds.Count);
        // Takes a round's length off the remaining time before letting the next one in. With 100
        // minutes left in round 1 and 60 per round, 40 remain and round 2 stays; then -20 remain
        // and round 3 is dropped. Exactly 0 drops it too.
        for (var minutes = timeLeft.TotalMinutes; count < rounds.Count && (minutes -= rounds[count - 1].FixedDurationMinutes) > 0;)
            count++;
        return rounds[..count];
    }

    private static void SetRound(LocalizedText text, int round)
    {
        // Rounds beyond the last key reuse it, but the text still gets the real number.
        var key = _localizationKeyRounds[Math.Clamp(round, 1, _localizationKeyRounds.Length) - 1];
        text.SetLocalization(key, key, round);
    }

    private void PlayNextRound(int place)
    {
        if (place == 1)
        {
            _leftToMiddleRound.ExecuteSafe();
            return;
        }
        // Jumps to the middle first, so that the slide to the right starts there instead of at the
        // left slot.
        _middleCurrentRound.ExecuteSafe();
        _middleToRightRound.ExecuteSafe();
    }

    private void PlayIdle(int place) => (place == 0 ? _leftCurrentRound : place == 1 ? _middleCurrentRound : _rightCurrentRound).ExecuteSafe();

    /// <summary>The winner's reward in one round, on the same step as in the picture above.</summary>
    private sealed class Slot : Component
    {
        private const float StepHeight = 80, PictureSize = 130;

        private readonly LocalizedText _name, _coins;
        private readonly RewardsHolderView _reward;
        private readonly SceneObject _sum, _done;

        public Slot()
        {
            _reward = new() { PictureSize = PictureSize, _hideText = true };
            var step = PodiumStep(
                Winner, 226, StepHeight,
                _sum = Row(4, Icon("coin", 56), _coins = Hugging(Label("", Number.On(Winner).At(52), 0), 140)).At(0, -18));
            Card(
                Cream, SlotWidth, SlotHeight, (_name = Label("", Ink, SlotWidth - 30)).Top(6),
                step.Bottom(10), _reward.Bottom(StepHeight - 12), _done = Icon("check", 100).At(76, -20))
                .With(this);
        }

        /// <summary>
        /// A finished round gets a check if won and a grey reward if not; a current or coming round
        /// gets neither. Without rewards the coin row is hidden.
        /// </summary>
        public void Show(int round, bool isFinished, bool isWon, GenericRewardsData? rewards)
        {
            SetRound(_name, round);
            _reward.SetRewards(rewards, default);
            var coins = rewards == null ? 0 : RewardsUtil.GetCoinsAmount(rewards);
            _sum.Active = coins > 0;
            _coins.SetNonLocalizedText(coins.ToLocalizedIntFormatNumber("N0"));
            _done.Active = isFinished && isWon;
            Placing.RectOf(_reward).IsGrey = isFinished && !isWon;
        }
    }
}
