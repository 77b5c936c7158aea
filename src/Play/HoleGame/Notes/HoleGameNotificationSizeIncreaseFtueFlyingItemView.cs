/*
 * Shows a note that rises, holds at the top until the tutorial controller reports its step as
 * completed, and only then fades, so its pooled item stays in use for as long.
 */
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Stays until a new player has understood that the hole has grown.</summary>
public sealed class HoleGameNotificationSizeIncreaseFtueFlyingItemView(HoleGameNotificationFlyingItemConfig config, TextStyle style)
    : HoleGameNotificationFlyingItemView(config, style, icon: null)
{
    private IHoleGameLevelTutorialFlowController _tutorialFlowController = null!;

    [Inject]
    public void Construct(IHoleGameLevelTutorialFlowController tutorialFlowController) => _tutorialFlowController = tutorialFlowController;

    public override async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        Place(data);
        await Rise();
        // Looks again each frame; the note can be destroyed during the waits, hence the second
        // check before the fade.
        while (this.Alive() && !_tutorialFlowController.IsSizeIncreaseFtueCompleted)
            await Wait.NextFrame();
        if (this.Alive())
            await Fade();
    }
}
