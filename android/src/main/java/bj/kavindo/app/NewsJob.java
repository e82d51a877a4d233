package bj.kavindo.app;

import android.app.job.JobInfo;
import android.app.job.JobParameters;
import android.app.job.JobScheduler;
import android.app.job.JobService;
import android.content.ComponentName;
import android.content.Context;

/** Looks for news every quarter of an hour, as long as somebody is signed in: no push message reaches the app. */
public final class NewsJob extends JobService {
  private static final int ID = 1;

  static void set(Context app, boolean isWanted) {
    JobScheduler jobs = (JobScheduler) app.getSystemService(JOB_SCHEDULER_SERVICE);
    if (!isWanted) {
      jobs.cancel(ID);
      return;
    }
    // Asked for once more, it would begin to wait anew.
    for (JobInfo known : jobs.getAllPendingJobs()) {
      if (known.getId() == ID) return;
    }
    jobs.schedule(new JobInfo.Builder(ID, new ComponentName(app, NewsJob.class))
        .setPeriodic(15 * 60_000)
        .setRequiredNetworkType(JobInfo.NETWORK_TYPE_ANY)
        .setPersisted(true)
        .build());
  }

  @Override
  public boolean onStartJob(final JobParameters job) {
    return Page.look(this, new Runnable() {
      @Override
      public void run() {
        jobFinished(job, false);
      }
    });
  }

  @Override
  public boolean onStopJob(JobParameters job) {
    Page.endLook();
    return false;
  }
}
