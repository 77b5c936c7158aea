using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Hosting;

public static class EarlyServices
{
    /// <summary>For a view that is filled before it joins the world: hands it its services now. Any other already has them.</summary>
    public static T Served<T>(this T view) where T : Component
    {
        if (GameHost.Latest?.World is { Injector: not null } world)
            view.Inject(world);
        return view;
    }
}
