/*
 * Shows the Facebook gift in a box that is hidden at first. Open fills the box and lets it pop up,
 * and Collect sends the gift flying while the box fades. The flying pieces have a group of their
 * own beside the box, so they don't fade with it.
 */
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.InviteFriends.View;

/// <summary>Appears for a moment, and shows the gift for friends who have connected Facebook.</summary>
public sealed class FacebookGift : Component
{
    private readonly SceneObject _box;
    private readonly RewardsHolderView _facebookRewards = new() { PictureSize = 176 };
    private readonly CollectablesView _facebookCollectablesView = Group(0, 0)
        .Add(new CollectablesView { collectableTemplate = static () => CollectablesView.Rising(160, secondsToSee: 0.5f) });
    /// <summary>
    /// What Open showed last, so that Collect knows what should fly. If it is null, the box only
    /// fades.
    /// </summary>
    private GenericRewardsData? _shown;

    public FacebookGift()
    {
        Group(600, 260, _box = Group(560, 240, _facebookRewards.At(0, 0)).At(0, 0).Off(), _facebookCollectablesView.At(0, 0)).With(this);
        _box.Add(new Ground(Sky));
    }

    public void Open(GenericRewardsData? rewards)
    {
        _facebookRewards.SetRewards(_shown = rewards, default);
        _box.Active = true;
        Pop(_box).Execute().Forget();
    }

    /// <summary>The gift flies to the player, and leaves nothing behind.</summary>
    public void Collect()
    {
        // The flight and the fade run side by side, and the caller waits for neither.
        if (_shown != null)
            _facebookCollectablesView.PlayCollectAnimation(_box.Transform.Position, _shown).Forget();
        Fade(_box, 0).Execute().Forget();
    }
}
