using Nelvora.Engine;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>A row of the track that shows how far the player is.</summary>
public interface ISeasonPassRow : IRow<NelvoPassMissionItemData>
{
    /// <summary>The line has moved.</summary>
    void Follow();

    /// <summary>The golden road opens.</summary>
    Task Unlock();
}

/// <summary>One step: its number on the track, the free reward on the left, the golden one on the right.</summary>
public sealed class NelvoPassMissionEntryView : Component, ISeasonPassRow
{
    public const float Width = 1085, Height = 276, ColumnX = 303;

    private const float TrackWidth = 30, NumberSize = 92;

    private readonly LocalizedText _numberAhead, _numberReached;
    private readonly SceneObject _way, _border;
    private readonly SeasonPassRewardCard _free, _paid;
    private NelvoPassMissionItemData _data = null!;

    /// <param name="claim">Called with the step, whether it is its golden reward, and the card with it.</param>
    /// <param name="explain">The same for a reward that can't be claimed now.</param>
    /// <param name="isFirst">The lesson points at it.</param>
    public NelvoPassMissionEntryView(
        Action<NelvoPassMissionItemData, bool, SeasonPassRewardCard> claim,
        Action<NelvoPassMissionItemData, bool, SceneObject> explain, bool isFirst)
    {
        _free = new(Sky, () => claim(_data, false, _free!), () => Press(claim, explain, isPaid: false));
        _paid = new(Gold, () => claim(_data, true, _paid!), () => Press(claim, explain, isPaid: true));
        Group(Width, Height,
            Stripe(Dark.Top, TrackWidth, Height).At(0, 0),
            _way = Stripe(Green.Bottom, TrackWidth - 10, Height).Top(0),
            _free.At(-ColumnX, 0), _paid.At(ColumnX, 0),
            _border = Group(Width, 0, Stripe(Color.White, Width, 10).At(0, 0), Card(Blank, 78, 78, Icon("lock", 50).At(0, 0)).At(0, 0)),
            _numberAhead = Tag("", NumberSize, Violet, NumberSize).At(0, 0), _numberReached = Tag("", NumberSize, Green, NumberSize).At(0, 0))
                .With(this);
        if (!isFirst)
            return;
        // Below the button's name.
        var fingertip = Group(0, 0).Bottom(24);
        _free.ClaimButton.SceneObject.Add(fingertip);
        _free.SceneObject.Add(
            new TutorialObject(TutorialIdMap.NelvoPassFtueStep1, _free.ClaimButton) { ExtraAnchorTransform = fingertip, WithExtraAnchor = true });
    }

    public void SetData(NelvoPassMissionItemData data)
    {
        _data = data;
        _numberAhead.SetNonLocalizedText($"{data.Mission.MissionIndex}");
        _numberReached.SetNonLocalizedText($"{data.Mission.MissionIndex}");
        _free.SetRewards(data.Mission.FreeRewards);
        _paid.SetRewards(data.Mission.PaidRewards, data.perkAssets);
        Follow();
        _free.SetState(data.FreeState);
        _paid.SetState(data.PaidState);
    }

    public Task Unlock() => _paid.ChangeState(_data.PaidState);

    /// <summary>The buttons of rewards that were just reached appear.</summary>
    public void ShowReached()
    {
        _free.ChangeState(_data.FreeState).Forget();
        if (_data.premiumPassPurchased)
            _paid.ChangeState(_data.PaidState).Forget();
    }

    /// <summary>Fills the line up to the player's place; after the last step it goes on into the vault.</summary>
    public void Follow()
    {
        var done = Math.Clamp(_data.Line.Place - _data.Mission.MissionIndex, 0, 1);
        Placing.RectOf(_way).SizeDelta = new(TrackWidth - 10, Height * done);
        _numberReached.Whole.Active = done > 0.5f;
        _numberAhead.Whole.Active = done <= 0.5f;
        _border.Top(Height * done);
        var hasBorder = done > 0 && _data.Line.Place <= _data.Mission.MissionIndex + 1 && !(_data.IsLast && done >= 1);
        _border.Active = hasBorder;
        // It lies half on the next row, also when that one comes later.
        SceneObject.SiblingIndex = hasBorder ? int.MaxValue : 0;
    }

    private void Press(
        Action<NelvoPassMissionItemData, bool, SeasonPassRewardCard> claim,
        Action<NelvoPassMissionItemData, bool, SceneObject> explain, bool isPaid)
    {
        var (card, state) = isPaid ? (_paid, _data.PaidState) : (_free, _data.FreeState);
        if (state == SeasonPassRewardState.Claimable)
            claim(_data, isPaid, card);
        else
            explain(_data, isPaid, card);
    }

    internal static SceneObject Stripe(Color color, float width, float height)
    {
        var stripe = Group(width, height);
        stripe.Add(new Image { Tint = color });
        return stripe;
    }
}
