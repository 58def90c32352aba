// Draws the program's icon for Windows from the picture of the window's icon. Whoever changes that picture runs this:
//     dotnet run tools/icon.cs
#:package SkiaSharp
#:package Svg.Skia
#:package SkiaSharp.NativeAssets.Linux
using SkiaSharp;
using Svg.Skia;

int[] sizes = [16, 24, 32, 48, 64, 256];
using var svg = new SKSvg();
var picture = svg.Load("content/Art/ui/ic_launcher.svg") ?? throw new IOException("The picture cannot be read. Run this in the root of the checkout.");
var images = sizes.Select(Draw).ToArray();

using var file = new BinaryWriter(File.Create("src/Desktop/icon.ico"));
foreach (var number in (ReadOnlySpan<int>)[0, 1, sizes.Length])
    file.Write((ushort)number);
var place = 6 + 16 * sizes.Length;
for (var i = 0; i < sizes.Length; i++)
{
    // A size of 256 is written as 0.
    file.Write([(byte)sizes[i], (byte)sizes[i], 0, 0, 1, 0, 32, 0]);
    file.Write(images[i].Length);
    file.Write(place);
    place += images[i].Length;
}
foreach (var image in images)
    file.Write(image);

byte[] Draw(int size)
{
    using var bitmap = new SKBitmap(size, size);
    using (var canvas = new SKCanvas(bitmap))
    {
        canvas.Clear();
        canvas.Scale(size / picture.CullRect.Width);
        canvas.DrawPicture(picture);
    }
    return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
}
