using System.Buffers.Binary;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class UtilityTests
{
    [Fact]
    public void A_task_runs_once_after_its_delay_unless_it_is_called_off()
    {
        using var host = new HeadlessHost();
        var scheduler = new TaskSchedulerService();
        var done = new List<string>();
        scheduler.ScheduleTask(1500, () => done.Add("game time"));
        scheduler.ScheduleTaskRealtime(1500, () => done.Add("real time"));
        scheduler.ScheduleTaskRealtime(1500, () => done.Add("called off"))();

        Time.Scale = 0;
        host.Run(1.4f);
        Assert.Empty(done);
        host.Run(0.2f);
        Assert.Equal(["real time"], done);
        Time.Scale = 1;
        host.Run(3);
        Assert.Equal(["real time", "game time"], done);
    }

    [Theory]
    [InlineData("tr-TR", "tr_TR")]
    [InlineData("sr-Latn-RS", "sr_RS")]
    [InlineData("de", "de_")]
    [InlineData("", "en_US")]
    public void The_locale_is_the_systems_language_and_country(string culture, string expected)
    {
        using var language = new Language(culture);
        Assert.Equal(expected, AppSettings.CurrentLocale);
    }

    [Fact]
    public void A_machine_walks_through_states_that_send_events_while_they_are_entered()
    {
        var steps = new List<string>();
        var machine = new FSM<string, string>();
        foreach (var (name, sends) in new[] { ("first", "unknown"), ("second", "on"), ("third", "end") })
            machine.AddState(name, new Step(name, sends, steps), isStart: name == "second");
        machine.AddTransition("second", "on", "third");
        machine.AddEndTransition("third", "end");
        machine.AddOnCompleteHandler(() => steps.Add("complete"));

        machine.Start();

        Assert.Equal(["enter second", "leave second", "enter third", "leave third", "complete"], steps);
    }

    [Fact]
    public void Packed_texts_come_back_and_false_ones_are_refused()
    {
        const string text = "Grüße aus der Mulde";
        var packed = StringUtils.CompressGZIP(text);
        Assert.Equal((text, ""), (StringUtils.DecompressGZIP(packed), StringUtils.DecompressGZIP(StringUtils.CompressGZIP(""))));

        foreach (var length in new[] { -1, 5, 1000, int.MaxValue })
        {
            var block = Convert.FromBase64String(packed);
            BinaryPrimitives.WriteInt32LittleEndian(block, length);
            Assert.Throws<InvalidDataException>(() => StringUtils.DecompressGZIP(Convert.ToBase64String(block)));
        }
    }

    [Fact]
    public void Old_ciphered_texts_are_read_also_after_a_trip_through_an_address()
    {
        var crypt = new QVCrypt("secret", "saltsalt"u8.ToArray());
        const string ciphered = "eJfQrlfnv4xXWie/cUHGHDnJQ4JVfHJ6zX1KbHv0ftNxyUBFNdYDXHDs2aoeC4VT";
        Assert.Equal(ciphered, crypt.Encrypt("Grüße, 25 Münzen"));
        for (var i = 0; i < 20; i++)
            Assert.Equal($"{i}", crypt.Decrypt(crypt.Encrypt($"{i}").Replace('+', ' ')));
    }

    [Fact]
    public void Seconds_since_1970_are_rounded_down()
    {
        Assert.Equal(-1, TimeUtils.ToEpochSeconds(new DateTime(1969, 12, 31, 23, 59, 59, 500)));
        Assert.Equal(1, TimeUtils.ToEpochSeconds(new DateTime(1970, 1, 1, 0, 0, 1, 999)));
    }

    [Fact]
    public void Invented_names_are_capitalised_and_short()
    {
        for (var i = 0; i < 100; i++)
            Assert.Matches("^[A-Z][a-z]{2,11}$", MarkovNameGenerator.NextName);
    }

    private sealed class Step(string name, string sends, List<string> steps) : FSMState<string, string>
    {
        public override void Execute()
        {
            steps.Add("enter " + name);
            SendEvent(sends);
        }

        public override void Exit() => steps.Add("leave " + name);
    }

    [Fact]
    public void The_program_knows_whose_code_it_runs()
    {
        Assert.Matches(@"^\d+\.\d+\.\d+", QVPDRepository.Instance.GetVersion("Newtonsoft.Json"));
        Assert.False(QVPDRepository.Instance.IsInstalled("Hollowmarch.Engine"));
        Assert.True(QVPDRepository.Instance.IsCompilerFlagExists("unsafe"));
    }

    [Fact]
    public void A_factory_keeps_the_first_object_of_a_name()
    {
        var factory = new SingletonFactory(new Initializer(new Singleton("a", 1), new Singleton("a", 2)));
        Assert.Null(factory.Get("a"));
        factory.Init(storeAsSingleton: true);
        Assert.Equal(new Singleton("a", 1), factory.Get("a"));

        Assert.True(FactoryContainer.Register("f", factory, false));
        Assert.False(FactoryContainer.Register("f", new SingletonFactory(new Initializer()), false));
        Assert.Same(factory, FactoryContainer.Remove("f"));
    }

    private sealed record Singleton(string Key, int Number) : ISingletonInstance
    {
        public string GetSingletonKey() => Key;
    }

    private sealed class Initializer(params ISingletonInstance[] instances) : IFactoryInitalizer<ISingletonInstance>
    {
        public void Init() { }

        public List<ISingletonInstance> GetAllData() => [.. instances];
    }
}
