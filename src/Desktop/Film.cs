/*
 * Steps the game until it quits or its window closes, and keeps a small picture of every sixth
 * frame. Run asks the window for a picture before it runs the frame that delivers it; then Keep
 * reads the file and shrinks the picture. Twenty pictures, two seconds of play, fill a sheet,
 * which WriteSheet saves before it empties the list. What is left at the end goes on a last,
 * partly filled sheet.
 */
using Nelvora.Engine.Hosting;
using SkiaSharp;

namespace Nelvora.Desktop;

/// <summary>
/// Runs the game and lays a picture of every tenth of its seconds side by side, to judge what moves. Each sheet is
/// named after the second at which it begins.
/// </summary>
internal sealed class Film(GameHost host, string folder)
{
    private const int Columns = 10, Rows = 2, Height = 336, Gap = 4, FramesBetween = 6;
    private const float FrameSeconds = 1 / 60f;

    private readonly List<SKBitmap> _pictures = [];
    private readonly string _picture = Path.Combine(Directory.CreateDirectory(folder).FullName, "latest.png");

    public void Run(Action<float> runFrames)
    {
        while (!host.IsQuitting && !host.Window!.WantsToClose)
        {
            runFrames((FramesBetween - 1) * FrameSeconds);
            if (host.IsQuitting)
                break;
            host.Window.SavePicture(_picture, isForFilm: true);
            host.RunFrame(FrameSeconds);
            Keep();
            if (_pictures.Count == Columns * Rows)
                WriteSheet();
        }
        if (_pictures.Count > 0)
            WriteSheet();
        File.Delete(_picture);
    }

    private void Keep()
    {
        using var whole = SKBitmap.Decode(_picture);
        // Multiplying before dividing keeps the proportions in whole numbers: 1920x1080 becomes
        // 597x336.
        _pictures.Add(whole.Resize(new SKSizeI(whole.Width * Height / whole.Height, Height), new SKSamplingOptions(SKCubicResampler.Mitchell)));
    }

    private void WriteSheet()
    {
        var width = _pictures[0].Width + Gap;
        using var sheet = new SKBitmap(Columns * width, Rows * (Height + Gap));
        using var canvas = new SKCanvas(sheet);
        // Picture 13 goes to column 3 of row 1, both counted from 0.
        for (var i = 0; i < _pictures.Count; i++)
            canvas.DrawBitmap(_pictures[i], i % Columns * width, i / Columns * (Height + Gap), SKSamplingOptions.Default);
        // A full sheet written at second 12 began 20 * 6 / 60 = 2 seconds earlier, so its name
        // starts with 010.
        using var file = File.Create(Path.Combine(folder, $"{host.Clock.UnscaledNow - _pictures.Count * FramesBetween * FrameSeconds:000.0}.png"));
        sheet.Encode(file, SKEncodedImageFormat.Png, 100);
        _pictures.ForEach(static picture => picture.Dispose());
        _pictures.Clear();
    }
}
