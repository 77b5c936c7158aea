using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Screens.Samples;

namespace Nelvora.Game.Gallery;

/// <summary>Opens single views with data, and touches them as a player would: for tests, which need no window, and for the gallery.</summary>
public sealed class ScreenHost : IDisposable
{
    private const float Settled = 0.1f;

    private readonly GameHost _host;
    private readonly Finger _finger;
    private readonly bool _owns;

    /// <summary>Without a host it makes one of its own, in which any error fails the test.</summary>
    public ScreenHost(GameHost? host = null)
    {
        _host = host ?? new GameHost();
        _owns = host == null;
        _ = _host.Part<Pointer>();
        if (_host.World.Injector == null)
            ShownAlone.In(_host);
        _finger = new Finger(_host);
    }

    public GameHost Game => _host;

    /// <summary>The view gets the data before it plays itself in, as it does from the popup service.</summary>
    public T Open<T>(object? data = null) where T : Component => (T)Open(typeof(T), data);

    public Component Open(Type view, object? data)
    {
        var made = (Component)Activator.CreateInstance(view)!;
        _host.World.Add(made.Whole);
        if (data != null)
            Fill(made, data);
        if (made is IPopupView popup)
            popup.ShowAsync().Forget();
        return made;
    }

    /// <summary>Hands the data over as the popup service does.</summary>
    public static void Fill(Component view, object data)
    {
        var contract = view.GetType().GetInterfaces().FirstOrDefault(type =>
            type.IsGenericType
            && type.GetGenericTypeDefinition() == typeof(IPopupDataInitializable<>)
            && type.GenericTypeArguments[0].IsInstanceOfType(data))
            ?? throw new InvalidOperationException($"{view.GetType().Name} can't be opened with a {data.GetType().Name}");
        contract.GetMethod(nameof(IPopupDataInitializable<>.Initialize))!.Invoke(view, [data]);
        foreach (var handler in view.SceneObject.Components.OfType<IGenericPopupDataInitializable>().ToArray())
            handler.HandleData(data);
    }

    public void Run(float seconds) => _host.Run(seconds);

    /// <summary>Finds the place by its visible text or by the picture's name.</summary>
    public void Tap(string textOrIcon)
    {
        _finger.Tap(textOrIcon);
        _host.Run(Settled);
    }

    public bool Shows(string textOrIcon) => _finger.Sees(textOrIcon);

    public void Dispose()
    {
        if (_owns)
            _host.Dispose();
    }
}
