using System.Buffers.Binary;
using System.Diagnostics;
using System.Globalization;

namespace Hollowmarch.Desktop.Tests;

/// <summary>A display of its own that exists only in memory, with a window manager, a mouse and a keyboard.</summary>
internal sealed class Display : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("display-");
    private readonly Process server;

    public Display(int width, int height, int depth = 24)
    {
        // The server chooses a free number, tells it, and keeps its pixels in a file. By itself it would begin anew whenever the
        // last program leaves, and turn away the window manager that comes in that moment.
        server = Start("Xvfb", $"-displayfd 1 -noreset -screen 0 {width}x{height}x{depth} +extension GLX -fbdir {folder.FullName}");
        Name = ":" + server.StandardOutput.ReadLine();
        Manager = Start("openbox", "--sm-disable");
        // A window that opens in the same moment may never be shown.
        Patience.Until(() => Do($"get_num_desktops") is not ("" or "0"), "the window manager");
    }

    public string Name { get; }

    /// <summary>Gives the windows their places and their focus.</summary>
    public Process Manager { get; }

    /// <summary>Where its programs write what concerns the whole desktop.</summary>
    public string Settings => folder.FullName;

    /// <summary>Starts a program on this display. Who calls reads its output.</summary>
    public Process Start(string program, string arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Name != null)
            start.Environment["DISPLAY"] = Name;
        start.Environment["XDG_CONFIG_HOME"] = Settings;
        // Nobody listens to this sound.
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        var process = Process.Start(start)!;
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        return process;
    }

    /// <summary>Mouse, keys and windows: the commands of xdotool. Gives what it answers.</summary>
    public string Do(FormattableString commands)
    {
        using var tool = Start("xdotool", commands.ToString(CultureInfo.InvariantCulture));
        var answer = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return answer.Trim();
    }

    /// <summary>The colours on the display now, one number for each pixel.</summary>
    public int[] Look()
    {
        // The file has the format of xwd: a header in big numbers, a table of colours, the pixels.
        using var file = new FileStream(Path.Combine(folder.FullName, "Xvfb_screen0"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        const int headerSize = 0, width = 4, height = 5, colours = 19, colourSize = 12;
        var pixels = new int[Number(width) * Number(height)];
        Buffer.BlockCopy(bytes, Number(headerSize) + Number(colours) * colourSize, pixels, 0, pixels.Length * sizeof(int));
        return pixels;

        int Number(int place) => BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(place * sizeof(int)));
    }

    /// <summary>Ends the display under the programs that use it.</summary>
    public void CutOff() => server.Kill();

    /// <summary>A program is slower than the hand.</summary>
    public void HoldBack(Process program, Action hand)
    {
        Signal(program, "STOP");
        hand();
        Thread.Sleep(200);
        Signal(program, "CONT");
    }

    /// <summary>The display answers nobody any more.</summary>
    public void Freeze() => Signal(server, "STOP");

    /// <summary>What the system says to a process: STOP, TERM and others.</summary>
    public void Signal(Process process, string name)
    {
        // A shell brings its own kill; as a program it is missing on small systems.
        using var messenger = Start("sh", $"-c \"kill -{name} {process.Id}\"");
        messenger.WaitForExit();
    }

    public void Dispose()
    {
        foreach (var process in (Process[])[Manager, server])
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        folder.Delete(recursive: true);
    }
}
