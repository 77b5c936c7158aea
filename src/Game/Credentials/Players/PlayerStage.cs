/*
 * Builds a fixed scene of a figure above a step that bears a name, and fills it through Show. The
 * overload that takes a credentials service reads the saved values and hands them to the one with
 * plain values, which can also show choices that aren't saved yet.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Players;

/// <summary>The player as others see them: the animal at home, on a step with the name.</summary>
public sealed class PlayerStage : Component
{
    /// <summary>The height of the popup's header.</summary>
    public const float Height = 484;

    private const float StepWidth = 600, StepHeight = 146, FigureSize = 290;

    private readonly PlayerNameDisplayer userNameText = new(StepWidth - 60, Number.On(Blue).At(70), align: 0);
    private readonly PlayerFigure avatarDisplayer = new(FigureSize, standsStill: true, stance: Stance.Welcoming);

    /// <summary>
    /// The figure starts at 146 - 22 = 124, so that it overlaps the step by 22 and doesn't stand on
    /// its very edge.
    /// </summary>
    public PlayerStage() =>
        TreeHouse(Height,
            PodiumStep(Blue, StepWidth, StepHeight, userNameText.Bottom(14)).Bottom(0),
            Group(FigureSize, FigureSize, GroundShadow(FigureSize * 0.7f).Bottom(-22), avatarDisplayer.At(0, 0)).Bottom(StepHeight - 22)).With(this);

    public void Show(IPlayerCredentialsService player) =>
        Show(
            CredentialsUtils.NameOrYou(player.GetPlayerName()), player.GetPlayerIconId(),
            player.GetSocialAvatarUrlToShow(), player.GetPlayerFrameIndex());

    public void Show(string name, int icon, string? photo, int frame)
    {
        // Only the frame decides the colour here: frame 0 gives the normal name, and a frame from
        // 1 up counts as a premium pass, which is enough for gold.
        userNameText.Activate(
            name, isPremium: false, isNelvoPassActive: false, isPremiumPass: frame > 0,
            hasSubscription: false, isNelvoPassV2Premium: false);
        avatarDisplayer.Show(icon, photo, frame);
    }

    public void Laugh() => avatarDisplayer.Laugh();
}
