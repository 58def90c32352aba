using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>The loudspeakers. They ask the mixer for samples on a thread of their own.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    private const int Pairs = 512;

    private static readonly TimeSpan Delay = TimeSpan.FromMilliseconds(50);

    /// <summary>A device that asks for nothing any more keeps nobody waiting.</summary>
    private static readonly TimeSpan LongestFade = TimeSpan.FromMilliseconds(200);

    private static readonly Limiter Limiter = new();

    private readonly SDL_AudioStream* stream;

    /// <summary>On a machine without sound the program stays silent, and the log says so.</summary>
    public SoundDevice()
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            // The devices that are there already are no news.
            SDL_PumpEvents();
            SDL_FlushEvent((uint)SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED);
            var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Mixer.Rate };
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        }
        Mixer.HasDevice = stream != null;
        if (!Mixer.HasDevice)
            Log.Warning($"There is no sound device, so the program stays silent: {SDL_GetError()}");
        Mixer.IsQuiet = false;
        SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Falls silent softly, and takes the moment that this needs.</summary>
    public void Pause(bool paused)
    {
        Mixer.IsQuiet = paused;
        if (!paused || !Mixer.HasDevice)
            return;
        var begin = Stopwatch.GetTimestamp();
        // What the device has asked for already lies between the mixer and the loudspeakers.
        for (var silentSince = 0L; silentSince == 0 || Stopwatch.GetElapsedTime(silentSince) < Delay; SDL_Delay(2))
        {
            if (silentSince == 0 && Mixer.IsSilent)
                silentSince = Stopwatch.GetTimestamp();
            if (Stopwatch.GetElapsedTime(begin) > LongestFade)
                break;
        }
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        Mixer.HasDevice = false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint user, SDL_AudioStream* stream, int wanted, int total)
    {
        Span<float> pairs = stackalloc float[Pairs * 2];
        for (; wanted > 0; wanted -= pairs.Length * sizeof(float))
        {
            Mixer.Mix(pairs);
            Limiter.Run(pairs);
            fixed (float* samples = pairs)
                SDL_PutAudioStreamData(stream, (nint)samples, pairs.Length * sizeof(float));
        }
    }
}
