/*
 * Puts a mission's permanent rewards, a plus sign and its bonus rewards in one row, where
 * SetRewards fills both holders and decides whether the plus and the bonus part are visible.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.InviteFriends.View;

/// <summary>Shows the rewards of a mission, and beside them those that a bonus event adds.</summary>
public sealed class InviteFriendsRewardsHandler : Component
{
    private const float PictureSize = 220;

    private readonly RewardsHolderView _permanentRewardsHolderView = new() { PictureSize = PictureSize },
        _bonusRewardsHolderView = new() { PictureSize = PictureSize };
    private readonly SceneObject _plusIcon;

    public InviteFriendsRewardsHandler() =>
        Row(24, _permanentRewardsHolderView, _plusIcon = Plus().SceneObject.Off(), _bonusRewardsHolderView).With(this);

    public void SetRewards(PermanentAndBonusPairedData? mission)
    {
        _permanentRewardsHolderView.SetRewards(mission?.PermanentRewards, default);
        _bonusRewardsHolderView.SetRewards(mission?.BonusRewards, default);
        // One assignment switches the plus and the bonus holder together, so the sign can't stand
        // there with nothing after it. A null mission counts as having no bonus and hides both.
        _plusIcon.Active = _bonusRewardsHolderView.SceneObject.Active = mission?.BonusRewards != null;
    }

    private static LocalizedText Plus()
    {
        var plus = Label("", Number.At(100), 80);
        // The sign is the same in every language, so it goes around the translations.
        plus.SetNonLocalizedText("+");
        return plus;
    }
}
