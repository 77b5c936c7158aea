/*
 * Signs the guest book in its popup, ends the game and starts it again, to check that the number
 * of signatures was saved.
 */
using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Features.GuestBook;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Features.Tests.GuestBook;

public sealed class GuestBookTests() : FeatureTests(typeof(GuestBookPopup).Assembly)
{
    [Fact]
    public void ASignatureIsStillThereAtTheNextStart()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 4);
        game.OpenLobby();
        // The popup gets the count from the model, which is 0 in a new game and appears in its
        // text.
        Get<IPopupService>()
            .ShowAsync(new AddressableAsset(GuestBookPopup.Address), new GuestBookPopupData(Get<GuestBookDataModel>().Data.Signatures))
            .Forget();
        game.Until(() => game.Finger.Sees("Leave your paw print! 0 guests have signed."));
        game.Host.Run(1);
        game.Finger.Tap("Sign");
        game.Host.Run(1);
        game.End();
        game.OpenLobby();
        Assert.Equal(1, Get<GuestBookDataModel>().Data.Signatures);
    }

    /// <summary>
    /// Asks the root container at each call, so that the last check reads the model of the second
    /// start and not one held from the first.
    /// </summary>
    private static T Get<T>() where T : class => NelvoApplication.RootContainer.Resolve<T>();
}
