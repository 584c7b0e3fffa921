using System.Buffers.Binary;
using System.Text;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Saves the <see cref="WindowIcon"/> in the file formats that Windows, macOS and Linux use for the icons of programs. The command
/// "icons src/desktop/systems" creates them again.
/// </summary>
static class IconFiles
{
    static readonly int[] WindowsSizes = [16, 20, 24, 32, 40, 48, 64, 256];

    // Some sizes appear twice, because the format has separate entries for high-density displays.
    static readonly (string Kind, int Size)[] MacSizes =
        [("ic07", 128), ("ic08", 256), ("ic09", 512), ("ic10", 1024), ("ic11", 32), ("ic12", 64), ("ic13", 256), ("ic14", 512)];

    public static int Write(string folder)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(Path.Combine(folder, "wendmoor.ico"), CreateWindowsIcon());
        File.WriteAllBytes(Path.Combine(folder, "wendmoor.icns"), CreateMacIcon());
        File.WriteAllBytes(Path.Combine(folder, "wendmoor.png"), CreatePng(256));
        return 0;
    }

    /// <summary>Returns the icon as a file for Windows: a list of the pictures' sizes and positions, followed by the pictures.</summary>
    static byte[] CreateWindowsIcon()
    {
        const int headerLength = 6, entryLength = 16;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write([0, 0, 1, 0, (byte)WindowsSizes.Length, 0]);
        var pictures = WindowsSizes.Select(CreatePng).ToArray();
        var offset = headerLength + entryLength * pictures.Length;
        foreach (var (size, picture) in WindowsSizes.Zip(pictures))
        {
            // The width and the height take one byte each, so 256 is written as 0. Two unused bytes, one colour plane and 32 bits per pixel follow.
            writer.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            writer.Write(picture.Length);
            writer.Write(offset);
            offset += picture.Length;
        }
        foreach (var picture in pictures) writer.Write(picture);
        return file.ToArray();
    }

    /// <summary>
    /// Returns the icon as a file for macOS: an outer block that contains a block for each picture. A block consists of its kind, its length and
    /// its contents.
    /// </summary>
    static byte[] CreateMacIcon() => CreateBlock("icns", [.. MacSizes.SelectMany(static it => CreateBlock(it.Kind, CreatePng(it.Size)))]);

    static byte[] CreateBlock(string kind, byte[] content)
    {
        var length = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, content.Length + 8);
        return [.. Encoding.ASCII.GetBytes(kind), .. length, .. content];
    }

    static unsafe byte[] CreatePng(int size)
    {
        fixed (Colour* data = WindowIcon.Draw(size))
        fixed (byte* type = ".png"u8)
        {
            var image = new Image { Data = data, Width = size, Height = size, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            var length = 0;
            var packed = Raylib.ExportImageToMemory(image, (sbyte*)type, &length);
            var png = new ReadOnlySpan<byte>(packed, length).ToArray();
            Raylib.MemFree(packed);
            return png;
        }
    }
}
