using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Friends;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The own row stays at the list's edge as long as its place is out of sight. Two buttons lead to the list's ends.</summary>
public sealed class LeaderBoardPlayerFloating : Component, IEachFrame
{
    private const int MinItemsCount = 7;
    private const float ButtonSize = 84, AtTheRim = PopupWidth / 2 - ButtonSize / 2 - 20, AroundRow = 10, GlideSeconds = 0.5f;

    private readonly RecyclingList<IBaseLeaderBoardParticipantModel> _list;
    private readonly NelvoMasterLeaderBoardPlayerCardView playerCardView = new();
    private readonly SceneObject topButton, bottomButton, _footer;
    private readonly float _below;
    private int _currentPlayerIndex;

    private float ListHeight => Placing.RectOf(_list).SizeDelta.Y;

    /// <param name="list">The list at whose edges the row stops.</param>
    /// <param name="below">How far below the list the row ends, where the list stops above it.</param>
    public LeaderBoardPlayerFloating(RecyclingList<IBaseLeaderBoardParticipantModel> list, float below)
    {
        _list = list;
        _below = below;
        const float room = PlayerRow.OwnHeight + AroundRow;
        _footer = Group(
            PlayerRow.ListWidth, 0, ListFloor(PlayerRow.ListWidth, room - below).Bottom(0),
            Fading(PlayerRow.ListWidth).Bottom(room - below));
        // The buttons are beside the scores, where they cover no player.
        Group(PlayerRow.ListWidth, ListHeight,
            _footer.Bottom(0), playerCardView.At(0, 0),
            topButton = IconButton("next", () => Glide(0), Blue, ButtonSize, turn: 90).Top(AroundRow, AtTheRim).SceneObject,
            bottomButton = IconButton("next", () => Glide(_list.Items.Count - 1), Blue, ButtonSize, turn: -90)
                .Bottom(room + AroundRow - below, AtTheRim).SceneObject)
            .With(this);
    }

    /// <param name="player">Null if the player isn't in the list.</param>
    /// <param name="index">The player's place in the list.</param>
    public void Initialize(IBaseLeaderBoardParticipantModel? player, int index)
    {
        _currentPlayerIndex = player == null ? -1 : index;
        Placing.RectOf(this).SizeDelta = Placing.RectOf(_list).SizeDelta;
        if (player != null)
            playerCardView.SetData(player);
        EachFrame();
    }

    public void EachFrame()
    {
        var position = _list.Scroll;
        PlaceOwnRow(_currentPlayerIndex * PlayerRow.Pitch - position);
        var isLong = _list.Items.Count > MinItemsCount;
        topButton.Active = isLong && position > 1;
        bottomButton.Active = isLong && position < _list.Axis.Range - 1;
    }

    /// <param name="top">The row's position in the list, from the upper edge downwards.</param>
    private void PlaceOwnRow(float top)
    {
        const float half = PlayerRow.Height / 2;
        var (isAbove, isBelow) = (top < -half, top + half > ListHeight + _below - PlayerRow.OwnHeight / 2);
        playerCardView.SceneObject.Active = _currentPlayerIndex >= 0 && (isAbove || isBelow);
        _footer.Active = _currentPlayerIndex >= 0 && isBelow;
        Placing.RectOf(playerCardView).AnchoredPosition = new(
            0, isAbove ? (ListHeight - PlayerRow.OwnHeight) / 2 : (PlayerRow.OwnHeight - ListHeight) / 2 - _below);
    }

    private void Glide(int index) => _list.ScrollTo(index, seconds: GlideSeconds);
}
