using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Friends;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The own row stays at the list's edge as long as its place is out of sight, and leads there. Two buttons lead to the list's ends.</summary>
public sealed class LeaderBoardPlayerFloating : Component, IEachFrame
{
    private const int MinItemsCount = 7;
    private const float Height = 150, ButtonSize = 88, BetweenNameAndScore = 130, GlideSeconds = 0.5f;

    private readonly RecyclingList<IBaseLeaderBoardParticipantModel> _list;
    private readonly NelvoMasterLeaderBoardPlayerCardView playerCardView = new(946, Height);
    private readonly SceneObject topButton, bottomButton;
    private int _currentPlayerIndex;

    private float ListHeight => Placing.RectOf(_list).SizeDelta.Y;

    /// <param name="list">Whose edges count.</param>
    public LeaderBoardPlayerFloating(RecyclingList<IBaseLeaderBoardParticipantModel> list)
    {
        _list = list;
        Group(NelvoMasterLeaderBoardPlayerCardView.Width, ListHeight,
            playerCardView.At(0, 0),
            topButton = IconButton("next", () => Glide(0), Blue, ButtonSize).Turn(90).Top(20, BetweenNameAndScore).SceneObject,
            bottomButton = IconButton("next", () => Glide(_list.Items.Count - 1), Blue, ButtonSize).Turn(-90).Bottom(Height + 10, BetweenNameAndScore).SceneObject)
            .With(this);
        Pressable(playerCardView.SceneObject, "ownPlace", () => Glide(_currentPlayerIndex));
    }

    /// <summary>None for who isn't in the list.</summary>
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
        PlaceOwnRow(_currentPlayerIndex * NelvoMasterLeaderBoardPlayerCardView.Pitch - position);
        var isLong = _list.Items.Count > MinItemsCount;
        topButton.Active = isLong && position > 1;
        bottomButton.Active = isLong && position < _list.Axis.Range - 1;
    }

    /// <param name="top">Of its place in the list, from the upper edge down.</param>
    private void PlaceOwnRow(float top)
    {
        const float half = NelvoMasterLeaderBoardPlayerCardView.Height / 2;
        var (isAbove, isBelow) = (top < -half, top + half > ListHeight - half);
        playerCardView.SceneObject.Active = _currentPlayerIndex >= 0 && (isAbove || isBelow);
        Placing.RectOf(playerCardView).AnchoredPosition = new(0, (isAbove ? 1 : -1) * (ListHeight - Height) / 2);
    }

    private void Glide(int index) => _list.ScrollTo(index, seconds: GlideSeconds);
}
