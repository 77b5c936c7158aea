/*
 * Checks small lobby widgets one at a time: countdown, quote, player names, avatar and the
 * notification button. Most tests put a widget on a screen in the shared host, run it for a moment
 * and read the texts or images that result. Language and services are static state, so Dispose
 * puts them back after each test.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Friends;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Lobby.Widgets;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common.Common.Service;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Lobby;

public sealed class LobbyWidgetTests : IDisposable
{
    private readonly ScreenHost _hand = new();

    public void Dispose()
    {
        // The quote test switches the language for the whole process, and the avatar test
        // registers a service. Both would otherwise reach later tests.
        LocalizationManager.CurrentLanguageCode = "en";
        _hand.Dispose();
        ServiceLocator.Clear();
    }

    /// <summary>
    /// Halves go to the even second, so 9.5 and 10.5 both give 10. Other values go to the nearest
    /// one: 65.4 gives 65, shown as one minute and five seconds.
    /// </summary>
    [Theory]
    [InlineData(9.5f, "00:10")]
    [InlineData(10.5f, "00:10")]
    [InlineData(65.4f, "01:05")]
    [InlineData(125, "02:05")]
    public void SecondsAreRoundedToTheNextEvenOne(float seconds, string text) => Assert.Equal(text, CountDownController.GetStringOfRestTime(seconds));

    [Theory]
    [InlineData("en", false)]
    [InlineData("ar", true)]
    public void QuotesAreBoldAndArabicOnesComeInLines(string language, bool hasLines)
    {
        LocalizationManager.CurrentLanguageCode = language;
        var quote = Label("", Words, 860, lines: 2);
        _hand.Game.World.Add(Screen(quote.At(0, 0)).Add(new InspirationalQuoteController(quote)).SceneObject);
        _hand.Run(0.1f);
        var text = quote.SceneObject.Get<Text>()!;
        Assert.Equal(LocalizationManager.GetFont(LocalizationUtil.LanguageBoldFontKey).Name, text.Font.Name);
        Assert.Equal(hasLines, text.Value.Contains('\n'));
        // The limit of 26 characters holds only where line breaks are expected; for English the
        // first half of the condition is already true.
        Assert.All(text.Value.Split('\n'), line => Assert.True(!hasLines || line.Length <= 26, line));
    }

    [Fact]
    public void ANameThatLooksLikeATagIsShownCorrectly()
    {
        var (own, friend) = (new PlayerNameDisplayer(400), Label("", Words, 400));
        own.Activate("<b>", isPremium: false, isNelvoPassActive: false, isPremiumPass: false, hasSubscription: false, isNelvoPassV2Premium: false);
        new FriendDataModel { FriendUserData = new() { UserPayload = new() { NickName = "<b>" } } }.ShowNameIn(friend);
        // ShownText is compared, not Value, because the name has to reach the player as these
        // three characters and not vanish as markup. Inactive texts count too, as neither label
        // was added to a running world.
        Assert.All(
            [own.SceneObject, friend.SceneObject],
            static name => Assert.Equal("<b>", name.GetInChildren<Text>(includeInactive: true)!.ShownText));
    }

    [Fact]
    public void ACountdownEndsOnce()
    {
        var ends = 0;
        void Count(CountDownController _) => ends++;
        var label = Label("", Words, 200);
        var countDown = Screen(label.At(0, 0)).Add(new CountDownController(label));
        _hand.Game.World.Add(countDown.SceneObject);
        // The event is static and passes the countdown along, so the handler is taken off again
        // below, before the count is checked.
        CountDownController.TimeIsDone += Count;
        countDown.Activate(2);
        _hand.Run(1);
        // One of the two seconds has passed, so a second is left and nothing has ended. The next
        // run goes two seconds past the end, where a countdown that kept reporting would raise the
        // count above 1.
        Assert.Equal((true, 0), (_hand.Shows("00:01"), ends));
        _hand.Run(3);
        CountDownController.TimeIsDone -= Count;
        Assert.Equal(1, ends);
    }

    /// <summary>This happens to each row of a list when one of them changes.</summary>
    [Fact]
    public void AFaceThatIsSetAgainStaysInSight()
    {
        // The avatar's picture comes from shipped content, so the asset manager is registered
        // before the icon service and the avatar are made.
        ServiceLocator.Add<IAssetManager>(AssetManager.OfShippedContent(new EditorLogger()));
        ShownAlone.In(_hand.Game, new PlayerIconService(IdleService.Of<IPlayerCredentialsService>()));
        var face = new AvatarDisplayer(100);
        _hand.Game.World.Add(Screen(face.At(0, 0)));
        face.Initialize(3, null, 0);
        _hand.Run(0.5f);
        var picture = face.SceneObject.GetInChildren<AsyncImage>()!.SceneObject.Get<Image>()!;
        Assert.Equal(1, picture.Tint.A);
        // No time runs between this call and the checks. A picture that was cleared or faded in
        // anew would be caught with no sprite or a lower alpha.
        face.Initialize(3, null, 0);
        Assert.Equal(1, picture.Tint.A);
        Assert.NotNull(picture.Sprite);
    }

    [Fact]
    public void AButtonHasADotWhileThereAreNews()
    {
        var dot = new NotificationRedDotWithCounter();
        var button = Group(0, 0, dot).Add(new NewsButton(dot) { HasNews = true });
        _hand.Game.World.Add(Screen(button.SceneObject));
        _hand.Run(0.1f);
        Assert.True(_hand.Shows("!"));
        button.HasNews = false;
        // HasNews is a plain property that tells nobody of its change. UpdateAll makes the button
        // ask ShouldDisplay again, and the dot has to go without another frame.
        LobbyNotificationManager.Instance.UpdateAll();
        Assert.False(_hand.Shows("!"));
    }

    private sealed class NewsButton(NotificationRedDotWithCounter dot) : LobbyNotificationButtonBase(dot)
    {
        public bool HasNews { get; set; }
        protected override bool ShouldDisplay() => HasNews;
    }
}
