/*
 * Tests the popup service on a running GameHost, with fakes for assets, metrics and logging. The
 * test class is itself the container: it hands the service its Anchor, so a test has to call
 * AssignPopupsContainer before anything can be shown. Show and Ask start a request, run the host
 * until its task completes and give back the view, after which the tests read orders, log, metrics
 * and released assets. The templates near the end supply one popup that works, one without a view
 * and one that throws.
 */
using Common.ScenarioEditor;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Tests.Screens;

public sealed class PopupServiceTests : IDisposable, IPopupsContainer
{
    private readonly GameHost _host = new();
    private readonly FakeAssets _assets = new();
    private readonly FakeMetrics _metrics = new();
    private readonly FakeLogger _logger = new();
    private readonly PopupService _service;

    /// <summary>
    /// The scan registers the templates declared below, whose names the tests pass to the service
    /// as asset names.
    /// </summary>
    public PopupServiceTests()
    {
        Templates.Scan(typeof(PopupServiceTests).Assembly);
        _service = new PopupService(_assets, _metrics, _logger);
        Anchor = _host.World.Add(new SceneObject("popups", new RectTransform()));
    }

    public SceneObject Anchor { get; }
    public void Dispose() => _host.Dispose();

    [Fact]
    public async Task OrdersGrowWhileAnyPopupIsOpen()
    {
        _service.AssignPopupsContainer(this);
        var (a, b) = (await Show("a"), await Show("b"));
        a.Close();
        // Popup a is closed but b is still open, so the numbering goes on and c gets 2, not the
        // freed 0.
        var c = await Show("c");
        Assert.Equal((0, 1, 2), (a.Order, b.Order, c.Order));
        b.Close();
        c.Close();
        // The second Close must count for nothing: three releases are expected in the end, one
        // each for a, b and c. With nothing left open, d starts at 0 again.
        c.Close();
        Assert.Equal(0, (await Show("d")).Order);
        Assert.Equal(3, _assets.Released.Count);
    }

    [Fact]
    public async Task TheDataArrivesTypedFirstThenForWhoeverKnowsIt()
    {
        _service.AssignPopupsContainer(this);
        var popup = await Show("hello");
        // The view takes its data through both interfaces and writes down each call, so the list
        // shows that Initialize ran before HandleData.
        Assert.Equal(["hello", "any hello"], popup.Heard);
        Assert.Equal("client_popup_show source=TestPopup status=OK type=String", Assert.Single(_metrics.Sent));
    }

    /// <summary>
    /// The three cases fail at different stages: the load itself, the search for a view on the
    /// loaded object, and the view's ShowAsync. The data is the number 1, hence System.Int32 in
    /// each message.
    /// </summary>
    [Theory]
    [InlineData("missing", "Asset Manager Failed to return popup, data type: System.Int32 asset: missing")]
    [InlineData("TestNoPopup", "It is not a IPopupView, it is data type: System.Int32 asset: TestNoPopup")]
    [InlineData("TestBadPopup", "error while showing popup TestBadPopup with data: System.Int32, System.FormatException")]
    public async Task AFailureIsReportedAndLeavesNothing(string asset, string message)
    {
        _assets.Fails = asset == "missing";
        // Asking without a container gives null and takes up Errors[0], so the message of the case
        // itself is found at Errors[1].
        Assert.Null(await Ask(asset, 1));
        Assert.Equal("No container assigned", _logger.Errors[0]);

        _service.AssignPopupsContainer(this);
        Assert.Null(await Ask(asset, 1));
        _host.Run(0.1f);
        // Comparing just the start leaves open what follows the exception's type in the third
        // message.
        Assert.StartsWith(message, _logger.Errors[1]);
        Assert.Equal($"client_popup_show source={asset} status=ERROR type=Int32", _metrics.Sent[^1]);
        Assert.Equal(0, Anchor.ChildCount);
        _assets.Fails = false;
        // Order 0 shows that the failed popup is not counted among the open ones.
        Assert.Equal(0, (await Show("next")).Order);
    }

    [Fact]
    public async Task APopupThatCannotPlayItselfOutClosesAllTheSame()
    {
        _service.AssignPopupsContainer(this);
        var popup = await Show("stuck");
        // The hide scenario holds a command that cannot be read. CloseAsync must still complete
        // and the popup must still leave the anchor.
        popup.PlayOut(new Scenario { commandsJson = { "no script" } });
        await popup.CloseAsync();
        _host.Run(0.1f);
        Assert.Equal((true, 0), (popup.IsClosed, Anchor.ChildCount));
    }

    [Fact]
    public async Task AClosingPopupCantBePressedAgain()
    {
        _service.AssignPopupsContainer(this);
        var (popup, presses) = (await Show("hurried"), 0);
        popup.PlayOut([Steps.Pause(0.2f)]);
        var button = new Button();
        button.Clicked += () =>
        {
            presses++;
            popup.Close();
        };
        // The button has to sit inside the popup, because it is the popup's closing that must make
        // it deaf.
        popup.SceneObject.Add(new SceneObject("", new RectTransform()).With(button));
        button.Click();
        _host.Run(0.1f);
        // Half of the 0.2 second hide scenario has passed, so the popup is still closing. A count
        // of 1 means this click did not reach the handler.
        button.Click();
        Assert.Equal((1, false), (presses, popup.IsClosed));
    }

    [Fact]
    public async Task ACancelledPopupIsNotShown()
    {
        _service.AssignPopupsContainer(this);
        Assert.Null(await Ask("TestPopup", "late", new CancellationToken(canceled: true)));
        // Cancelling is neither an error nor a reported show, but the asset still has to be given
        // back once.
        Assert.Equal((0, 0, 1), (_logger.Errors.Count, _metrics.Sent.Count, _assets.Released.Count));
    }

    /// <summary>
    /// A null from Ask passes through the cast, so a popup that was not shown makes the test fail
    /// at the first use of the result.
    /// </summary>
    private async Task<TestPopupView> Show(string data) => (TestPopupView)(await Ask("TestPopup", data))!;

    private async Task<IPopupView?> Ask<T>(string asset, T data, CancellationToken token = default)
    {
        // The task is not awaited at once, because the host has to run for the popup to make
        // progress. RunUntil ends the wait after its limit of 1 if the task does not complete.
        var showing = _service.ShowAsync(new AddressableAsset(asset), data, token);
        _host.RunUntil(() => showing.IsCompleted, 1);
        return await showing;
    }

    [Template("TestPopup")] public static SceneObject Popup() => Box().With(new TestPopupView());
    [Template("TestNoPopup")] public static SceneObject NoPopup() => Box();
    [Template("TestBadPopup")] public static SceneObject BadPopup() => Box().With(new BadPopupView());

    /// <summary>
    /// The canvas is needed by TestPopupView.Order, which reads the sorting order from it.
    /// </summary>
    private static SceneObject Box()
    {
        var box = new SceneObject("", new RectTransform());
        box.Add(new Canvas());
        return box;
    }
}

public sealed class TestPopupView : PopupViewBase, IPopupDataInitializable<string>, IGenericPopupDataInitializable
{
    public List<string> Heard { get; } = [];
    public int Order => canvas!.Order;
    /// <summary>
    /// Replaces the scenario that plays while the popup closes, so a test can make closing slow or
    /// impossible.
    /// </summary>
    public void PlayOut(ScenarioBase scenario) => _hideScenario = scenario;
    public void Initialize(string data) => Heard.Add(data);
    public void HandleData(object? data) => Heard.Add($"any {data}");
}

public sealed class BadPopupView : PopupViewBase
{
    /// <summary>
    /// Throws from the call itself instead of returning a failed task, so the service has to guard
    /// the call as well as the await.
    /// </summary>
    public override Task ShowAsync() => throw new FormatException();
}

public sealed class FakeMetrics : IMetricsReporter
{
    public List<string> Sent { get; } = [];
    /// <summary>
    /// Flattens a metric to one line that can be compared, such as "client_popup_show
    /// source=TestPopup status=OK type=String".
    /// </summary>
    public void Send(string name, params MetricDimension[] dimensions) =>
        Sent.Add($"{name} {string.Join(" ", dimensions.Select(dimension => $"{dimension.Name}={dimension.Value}"))}");
    /// <summary>
    /// Folds the value into the name: "time" with 2 is recorded as "time=2" followed by the
    /// dimensions.
    /// </summary>
    public void Send(string name, float value, params MetricDimension[] dimensions) => Send($"{name}={value}", dimensions);
}
