namespace Quorvel.Framework;

/// <summary>Runs an action once, later, on the main thread.</summary>
public interface ITaskSchedulerService : IService
{
    /// <param name="delayTime">Milliseconds of game time, which stands still when the time scale is 0.</param>
    /// <returns>Calls the task off as long as it has not run.</returns>
    Action ScheduleTask(float delayTime, Action task);

    /// <param name="delayTime">Milliseconds of running time, whatever the time scale.</param>
    /// <returns>Calls the task off as long as it has not run.</returns>
    Action ScheduleTaskRealtime(float delayTime, Action task);
}

public sealed class TaskSchedulerService : AbstractService, ITaskSchedulerService
{
    public Action ScheduleTask(float delayTime, Action task) => Schedule(new Task(delayTime, task), Wait.Seconds);

    public Action ScheduleTaskRealtime(float delayTime, Action task) => Schedule(new Task(delayTime, task), Wait.RealSeconds);

    private static Action Schedule(Task task, Func<float, Wait> wait)
    {
        SceneAttachment.AttachCoroutine(Steps());
        return () => task.Cancelled = true;

        IEnumerator<Wait?> Steps()
        {
            yield return wait(task.Delay / 1000);
            if (!task.Cancelled)
                task.Callback();
        }
    }

    private sealed record Task(float Delay, Action Callback)
    {
        public bool Cancelled { get; set; }
    }
}
