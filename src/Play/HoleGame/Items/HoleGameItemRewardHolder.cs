/*
 * Shows a bubble with rewards over an item of the board, on a screen of its own. Initialize builds
 * the bubble at its first use and fills it; AfterFrame then keeps it above the item. Both share
 * _screen and _bubble, which stay null until fitting data has come. Disabling the component hides
 * the screen, and destroying it destroys the screen too.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Items;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Prizes;

/// <summary>A bubble over an item of the board, with the rewards that it offers for a video.</summary>
/// <param name="itemHeight">From the ground.</param>
public sealed class HoleGameItemRewardHolder(float itemHeight) : Component, IItemRewardHolder, IAfterFrame
{
    private const float PictureSize = 84, Margin = 24, AboveItem = 90;

    private readonly RewardsHolderView _rewardsHolderView = new() { PictureSize = PictureSize, EnableTooltipButton = false, _hideInfoIcon = true };
    private SceneObject? _screen, _bubble;

    public void Initialize(object? rewardToolTipData)
    {
        // Null, or data of another type, changes nothing.
        if (rewardToolTipData is not GenericRewardsData data)
            return;
        if (_screen == null)
        {
            // With two rewards, the height is 84 + 48 = 132, the video button 105.6, and the width
            // 24 + 105.6 + 201.6 + 24 = 355.2.
            float height = PictureSize + 2 * Margin,
                video = height * 0.8f,
                width = Margin + video + data.Rewards.Count * (PictureSize * 1.2f) + Margin;
            _bubble = Card(
                Cream, width, height, _rewardsHolderView.Whole.At(video / 2, 0),
                Card(Violet, video, video, Icon("video", video * 0.7f).At(0, 0)).At((video - width) / 2 + Margin / 2, 0));
            // Below the play screen: nothing on it may be hidden.
            _screen = Screen(_bubble);
            GameHost.Current.World.Add(_screen);
            NelvoApplication.RootContext?.Container.Inject(_rewardsHolderView);
        }
        _screen.Active = true;
        _rewardsHolderView.SetRewards(data, new TooltipAnalyticData(isValid: false));
    }

    public void AfterFrame()
    {
        if (_bubble == null)
            return;
        // Board and canvas have different cameras, so the point passes through screen coordinates
        // from one to the other.
        var screen = GameHost.Current.Part<BoardRenderer>().Camera.ToScreen(Transform.Position + Vector3.UnitY * itemHeight);
        _bubble.Transform.Position = GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(screen) with { Z = 0 };
        ((RectTransform)_bubble.Transform).MotionOffset = new Vector2(0, AboveItem);
    }

    protected override void OnDisable() => _screen?.Active = false;
    protected override void OnDestroy() => _screen?.Destroy();
}
