using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

/// <summary>Errors and log lines: what they say, and which are said.</summary>
public sealed class MessageTests
{
    [Theory]
    [InlineData("answer {\"status\":1}", new string[0], "[7] answer {\"status\":1}")]
    [InlineData("answer {\"status\":1}", new[] { "a" }, "[7] answer {\"status\":1}")]
    [InlineData("{0} and {1}", new[] { "a", "{b}" }, "[7] a and {b}")]
    [InlineData("", new[] { "a", "b" }, "[7]  [message_not_defined] [args:a, b]")]
    public void An_error_arrives_whole_whatever_braces_it_holds(string text, string[] arguments, string message) =>
        Assert.Equal(message, QVExceptionHelper.CreateException(7, text, arguments).Message);

    [Fact]
    public void Texts_for_machines_do_not_follow_the_players_language()
    {
        using var language = new Language("tr-TR");
        using var framework = new FrameworkHost();
        FrameworkHost.Start();
        Assert.Equal("production", QVApp.EnvironmentStr);
        Assert.Equal(QVPlatform.IOS, CommonUtils.ParseEnum<QVPlatform>("ios"));
        Assert.Throws<ArgumentException>(static () => CommonUtils.ParseEnum<QVPlatform>("2"));
        Assert.Equal("userid", CoreAppHelper.CoreAppConsts.Context.GetValue("KEY__USER_ID"));
    }

    [Fact]
    public void A_line_names_its_time_level_and_category_in_the_wanted_colour()
    {
        var configuration = new Configuration();
        var record = new LogFormatter(configuration, new DateTime(2024, 1, 31, 13, 5, 9), LogLevel.Custom, new Category("Net"), "up", "#00ff00ff");
        Assert.Equal("<color=#00ff00ff>[QV] [2024-01-31 13:05:09] [Debug] [Net] up</color>", record.BuildMessage());
        (configuration.timestamp, configuration.formatCategoryManually) = (false, true);
        Assert.Equal("[QV] [Debug] up", (record with { color = null }).BuildMessage());
    }

    [Theory]
    [InlineData(" Net*.debug=0 ", "Network", "Debug")]
    [InlineData("Net*.debug=0", "Net", "")]
    [InlineData("Net.debug|info=false", "Net", "Debug, Info")]
    [InlineData("Net.debug=false", "Net.Sub", "")]
    [InlineData("Net.Debug=false", "Net", "")]
    [InlineData("Net=false", "Net", "")]
    [InlineData("*.=0", "Net", "Verbose, Debug, Info, Warning, Critical, Fatal, Custom")]
    public void A_rule_switches_its_levels_of_its_categories(string rule, string category, string levels) =>
        Assert.Equal(levels, string.Join(", ", LoggerRuleProcessor.GetAffectedLogLevelsByRule(rule, category).Keys));

    [Theory]
    [InlineData("New1.info=yes", "New1")]
    [InlineData("=true", "New2")]
    [InlineData("New3.=true", "New3")]
    public void A_broken_rule_is_refused_and_does_not_harm_new_categories(string rule, string category)
    {
        Assert.Throws<ArgumentException>(() => QVLogger.SetFilterRule(rule));
        QVLogger.GetLogWriter(category);
    }

    [Fact]
    public void A_log_on_a_full_disk_disturbs_nobody()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "No device here plays a full disk.");
        var folder = Directory.CreateTempSubdirectory("log-").FullName;
        File.CreateSymbolicLink(Path.Combine(folder, "log.txt"), "/dev/full");
        // Many desktops lead what a program says into a file of the same disk.
        var console = Console.Error;
        Console.SetError(new StreamWriter(new FileStream("/dev/full", FileMode.Open, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0)) { AutoFlush = true });
        try
        {
            Log.Error("before there is a log");
            using var log = LogFile.Open(folder);
            Log.Error("first");
            Log.Error("second");
        }
        finally
        {
            Console.SetError(console);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_log_file_is_for_this_user_only_and_does_not_grow_for_ever()
    {
        var folder = Directory.CreateTempSubdirectory("log-").FullName;
        using (var log = LogFile.Open(folder, limit: 2000))
        {
            for (var i = 0; i < 20; i++)
                Log.Info($"line {i}".PadRight(400, '.'));
            QVLogger.GetLogWriter("Net").Warning("last");
            Assert.Contains("[Warning] [Net] last", File.ReadAllText(log.Path));
            Assert.InRange(Directory.GetFiles(folder).Sum(static file => new FileInfo(file).Length), 2000, 5000);
            if (!OperatingSystem.IsWindows())
            {
                foreach (var file in Directory.GetFiles(folder))
                    Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
            }
        }
        Directory.Delete(folder, recursive: true);
    }
}
