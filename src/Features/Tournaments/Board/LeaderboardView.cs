/*
 * Shows the board in a recycling list and plays the player's climb since the rank last seen.
 * ShowEntries builds the rows, works out the old and the new index, lays the board out as it was,
 * and starts Animate. Animate plays the intro and then PlayRankUp, which moves _place from the old
 * index to the new one. EachFrame turns _place into the position of the own row and, through
 * MovePassed, shifts the rows that it overtakes. A last call of Show puts the list into its new
 * order.
 */
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>
/// A tournament's board. The player's own row lies over the list and never leaves it. Whoever has climbed sees it: the row rises from the
/// old place to the new one, and those whom it passes slide down.
/// </summary>
public sealed class LeaderboardView : TournamentBoardView, IEachFrame
{
    private const float ListTop = 8;

    private readonly float _height;
    private readonly RecyclingList<LeaderboardEntryModel> _list;
    private readonly LeaderboardEntryView _own;
    private readonly SceneObject _touchBlocker;
    private readonly ParticleSystem _sparkles = Sparkles(900);
    private readonly ScenarioBase _sfxReachedRegular = [Sound(SoundFxType.CoinArrived)], _sfxReachedBest = [Sound(SoundFxType.GiftSound)];
    private readonly ScenarioBase _sfxRankUpSlowest = [Sound(SoundFxType.TileClick)],
        _sfxRankUpSlow = [Sound(SoundFxType.TileClick)],
        _sfxRankUpFast = [Sound(SoundFxType.TileClick)];
    private List<LeaderboardEntryModel> _items = [];

    /// <summary>
    /// The place of the player's own row, counted in rows. Between two rows while it climbs, and -1 for a player who isn't on the board.
    /// </summary>
    private float _place = -1;
    /// <summary>
    /// Both count from 0, unlike ranks. They differ only if there is a climb to play or the player
    /// isn't on the board, where _ownIndex is -1.
    /// </summary>
    private int _ownIndex = -1, _oldIndex = -1;
    /// <summary>
    /// The second flag lets EachFrame shift the passed rows. It may be set only while the list
    /// still has the old order.
    /// </summary>
    private bool _playedIntroAnimation, _duringRankUpAnimation;

    public float _animationDelay = 0.4f, _smallestItemAmountDuration = 0.55f,
        _smallItemAmountDuration = 1, _mediumItemAmountDuration = 1.5f, _largeItemAmountDuration = 2.5f;
    public int _smallItemAmount = 10, _mediumItemAmount = 40, _largeItemAmount = 100;
    public float _scaleUpAmount = 1.1f, _scaleDuration = 0.25f;
    public float _durationPerItemForIntroAnimation = 0.25f, _durationBreakPerItemForIntro = 0.05f;
    public bool _forceDragOff;

    /// <summary>
    /// The height must be at least PlayerRow.OwnHeight, or the limits in EachFrame cross and
    /// Math.Clamp throws.
    /// </summary>
    public LeaderboardView(float height)
    {
        _height = height;
        _list = List(PlayerRow.ListWidth, height, PlayerRow.Pitch, () => new LeaderboardEntryView(Tooltip));
        _own = new LeaderboardEntryView(Tooltip, isOwn: true);
        var burst = Group(0, 0).At(0, 0);
        burst.Add(_sparkles);
        Group(PlayerRow.PinnedWidth, height, _list.Whole.Top(0), _own.Top(0).Off(), _touchBlocker = Glass().Off()).With(this);
        // The sparkles belong to the own row, so they burst wherever it has stopped.
        _own.SceneObject.Add(burst);
    }

    private float Range => _list.Axis.Range;
    private bool HasBetterRank => _ownIndex >= 0 && _oldIndex > _ownIndex;

    protected override Task ShowEntries(string tournamentId)
    {
        if (Entries == null)
            return Task.CompletedTask;
        _items = CreateRows(Entries);
        _ownIndex = _items.FindIndex(static entry => entry.isPlayer);
        // This must be read before UpdateLastSeenRank stores the current rank, or there would be
        // no old place to climb from.
        var previouslySeenRank = Model.LastSeenRank;
        // Ranks count from 1, so a last seen rank of 8 gives index 7, and with an own index of 4
        // the row climbs three places. A rank below 1, one beyond the end of the list, or one no
        // worse than the present gives the own index, and nothing climbs.
        _oldIndex = previouslySeenRank < 1 || previouslySeenRank > _items.Count || previouslySeenRank - 1 <= _ownIndex
            ? _ownIndex : previouslySeenRank - 1;
        Model.UpdateLastSeenRank(Data.CurrentRank);
        Show(_oldIndex);
        // The task returned to the caller doesn't wait for the animation. Animate handles its own
        // cancellation.
        Animate().Forget();
        return Task.CompletedTask;
    }

    public void EachFrame()
    {
        if (_place < 0)
            return;
        if (_duringRankUpAnimation)
            MovePassed();
        // The row stops at the list's edges instead of leaving it.
        var top = ListTop + _place * PlayerRow.Pitch - _list.Scroll;
        // The position is negated because places count downwards from the top edge while the
        // coordinate grows upwards.
        Placing.RectOf(_own).AnchoredPosition = new(0, -Math.Clamp(top, -20, _height - PlayerRow.OwnHeight - 20));
    }

    protected override void OnDestroy() => _duringRankUpAnimation = false;

    private TooltipAnalyticData Tooltip() => Data.TooltipAnalyticData;

    /// <summary>The board as it was when the player stood at this place.</summary>
    private void Show(int place)
    {
        var shown = _items.ToList();
        if (_ownIndex >= 0)
        {
            // The list keeps a hidden copy as a gap, and _own draws the visible one over it.
            // Without the hidden flag the player would appear twice.
            var own = shown[_ownIndex] with { hidden = true };
            shown.RemoveAt(_ownIndex);
            shown.Insert(place, own);
            _own.SetData(own with { hidden = false, rank = _items[place].rank, rewardsData = _items[place].rewardsData });
        }
        // Ranks and prizes belong to the places.
        _list.SetItems([.. shown.Select((entry, index) => entry with { rank = _items[index].rank, rewardsData = _items[index].rewardsData })]);
        _place = place;
        _own.SceneObject.Active = _ownIndex >= 0;
        ScrollToPlace();
        // Places the own row at once, so that it doesn't stand at its former position until the
        // next frame.
        EachFrame();
    }

    /// <summary>
    /// Aims to put the middle of the own row at half the height of the view. The inner Max keeps
    /// the upper limit from falling below 0 when Range is negative, since Math.Clamp would throw.
    /// </summary>
    private void ScrollToPlace() => _list.Scroll = Math.Clamp(ListTop + (_place + 0.5f) * PlayerRow.Pitch - _height / 2, 0, Math.Max(Range, 0));

    private async Task Animate()
    {
        Block(true);
        try
        {
            await PlayIntro();
            if (!HasBetterRank)
                return;
            _duringRankUpAnimation = true;
            await Wait.Seconds(_animationDelay, Token);
            await PlayRankUp(_oldIndex, _ownIndex);
            // The flag must fall before Show, which calls EachFrame. Otherwise MovePassed would
            // push rows down that already stand in their new order.
            _duringRankUpAnimation = false;
            Show(_ownIndex);
        }
        catch (OperationCanceledException)
        {
            // The popup has closed.
        }
        finally
        {
            _duringRankUpAnimation = false;
            // After the popup has closed, the blocker and the list are left alone.
            if (!IsDestroyed)
                Block(false);
        }
    }

    private async Task PlayIntro()
    {
        if (_playedIntroAnimation)
            return;
        // Set before the first wait, so the intro plays once per view, even if it is cancelled
        // halfway.
        _playedIntroAnimation = true;
        List<SceneObject> rows = [];
        // The rows are collected first and all shrunk to nothing before the first wait, so none
        // stands at full size until its turn.
        ForEachRow((_, row) => rows.Add(row.Whole));
        foreach (var row in rows)
            Placing.RectOf(row).MotionScale = Vector2.Zero;
        foreach (var row in rows)
        {
            // The motion isn't awaited, so rows overlap: with the initial values one starts every
            // 0.05 seconds and takes 0.25 to grow.
            _ = PartMotion.Of(row).Scale(1, _durationPerItemForIntroAnimation).Ease(Ease.OutBack);
            await Wait.Seconds(_durationBreakPerItemForIntro, Token);
        }
    }

    private async Task PlayRankUp(int from, int to)
    {
        var (seconds, sound) = (from - to) switch
        {
            var climbed when climbed > _largeItemAmount => (_largeItemAmountDuration, _sfxRankUpFast),
            var climbed when climbed > _mediumItemAmount && climbed < _largeItemAmount => (_mediumItemAmountDuration, _sfxRankUpSlow),
            var climbed when climbed > _smallItemAmount && climbed < _mediumItemAmount => (_smallItemAmountDuration, _sfxRankUpSlowest),
            _ => (_smallestItemAmountDuration, _sfxRankUpSlowest),
        };
        // The card is already nearly as wide as the screen.
        var rising = PartMotion.Of(_own.Contents);
        await rising.Scale(_scaleUpAmount, _scaleDuration).Ease(Ease.OutQuad);
        var shown = from;
        await Move.Value(from, to, seconds, place =>
        {
            _place = place;
            ScrollToPlace();
            var passed = (int)MathF.Round(place);
            // Rank, reward and sound change only when the rounded place gets smaller. Climbing
            // from 7, a value of 6.4 gives 6 and shows the data of index 6; if one frame skips
            // several places, there is one sound.
            if (passed >= shown)
                return;
            shown = passed;
            _own.SetRank(_items[passed].rank);
            _own.SetRewards(_items[passed].rewardsData);
            sound.ExecuteSafe();
        }).Ease(Ease.InOutCubic).For(SceneObject);
        // Stops a cancelled climb here, before the closing sound and the sparkles.
        Token.ThrowIfCancellationRequested();
        await Wait.Seconds(_scaleDuration, Token);
        (to == 0 ? _sfxReachedBest : _sfxReachedRegular).ExecuteSafe();
        _sparkles.Play();
        await rising.Scale(1, _scaleDuration).Ease(Ease.OutBounce);
        await Wait.Seconds(_scaleDuration, Token);
    }

    /// <summary>Moves the rows of overtaken players to make room.</summary>
    private void MovePassed() => ForEachRow((index, row) =>
    {
        // The list still has them as they were: those between the new place and the old one go down by one.
        var way = index >= _ownIndex && index < _oldIndex ? Math.Clamp(index + 1 - _place, 0, 1) : 0;
        // With an own index of 4, an old one of 7 and _place at 5.3, row 4 hasn't moved, row 5 is
        // 0.7 of a row down, and row 6 has gone the whole way.
        Placing.RectOf(row).MotionOffset = new(0, -PlayerRow.Pitch * way);
        // A row takes the rank and prize of the next place once it is more than halfway there. The
        // index stays within _items, because only rows before _oldIndex move.
        var place = _items[way > 0.5f ? index + 1 : index];
        // This runs each frame, so a row whose rank already fits is left as it is.
        if (row is not LeaderboardEntryView entry || entry.Rank == place.rank)
            return;
        entry.SetRank(place.rank);
        entry.SetRewards(place.rewardsData);
    });

    private void ForEachRow(Action<int, IRow<LeaderboardEntryModel>> act)
    {
        for (var index = 0; index < _list.Items.Count; index++)
        {
            // The list may have no row for an index at the moment, and such an index is skipped.
            if (_list.RowAt(index) is { } row)
                act(index, row);
        }
    }

    private void Block(bool isBlocked)
    {
        _touchBlocker.Active = isBlocked;
        // _forceDragOff wins: with it set, dragging stays off after the animation too.
        _list.DragEnabled = !_forceDragOff && !isBlocked;
    }
}
