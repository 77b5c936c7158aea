using Nelvora.Engine.Motion;
using Nelvora.Game.Lobby;
using Nelvora.Game.Screens;

namespace UI.PopUpNs;

/// <summary>A popup with pictures that are sorted apart. It ends when it is closed; the next opening loads it anew.</summary>
public class PopUpContainsSprite : PopUp
{
    protected SpriteRendererGroup? spriteRendererGroup;

    protected override void OnWake() => Collect(isShown: false);

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        Collect(isShown: true);
        spriteRendererGroup?.SetSpriteOrders(SortingLayers.ScreenSpaceUI, canvas.Order);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        EndWith(sequence!);
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        EndWith(sequence!);
    }

    private void Collect(bool isShown)
    {
        spriteRendererGroup?.ReDetectSpriteRenderers();
        spriteRendererGroup?.SetEnabled(isShown);
    }

    private void EndWith(Sequence exit)
    {
        // Removed before the fade has ended: whoever opens the popup meanwhile gets a new one.
        UIContainer.Instance?.screenManager?.RemoveScreen(GetName());
        spriteRendererGroup?.ReDetectSpriteRenderers();
        exit.Completed(() =>
        {
            spriteRendererGroup?.SetEnabled(false);
            SceneObject.Destroy();
        });
    }
}
