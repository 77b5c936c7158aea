using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace UI.SafeArea
{
    public interface ISafeAreaProvider
    {
        /// <summary>The part of the screen that no notch covers, in pixels from the lower left corner.</summary>
        Rect SafeArea { get; }
    }

    public sealed class SafeAreaProvider : ISafeAreaProvider
    {
        public Rect SafeArea => GameHost.Current.Part<DeviceServices>().SafeArea;
    }

    /// <summary>Unused. Keeps a rectangle within the safe area, but for a part of the band above it.</summary>
    public sealed class SafeAreaView(RectTransform? _rectTransform, float _topOffsetFactor) : Component
    {
        protected override void OnWake()
        {
            if (_rectTransform == null)
                return;
            var (safe, screen) = (GameHost.Current.Part<DeviceServices>().SafeArea, GameHost.Current.Part<CanvasRenderer>().ScreenSize);
            var top = safe.Max.Y / screen.Y;
            _rectTransform.AnchorMin = new Vector2(safe.X / screen.X, 0);
            _rectTransform.AnchorMax = new Vector2(safe.Max.X / screen.X, top + _topOffsetFactor * (1 - top));
        }
    }
}

namespace UI.SafeArea.Installers
{
    [RootInstaller]
    public sealed class SafeAreaInstaller : IInstaller
    {
        public void InstallBindings(Container container) => container.Bind<SafeAreaProvider>().As<ISafeAreaProvider>().Single();
    }
}
