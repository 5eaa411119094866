# Reads the log that CTest keeps of all test programs. Writes the output of failed tests to standard error, then the
# numbers of passed and failed tests to standard output. A test that crashes its program counts as failed. So does a
# program that fails after its tests, for example because of a memory leak.

function Failure()
{
    failed++
    hasFailure = 1
    printf "%s", text > "/dev/stderr"
}

/^Output:$/ { text = ""; isRunning = hasFailure = 0 }
/^\[ RUN      \]/ { text = ""; isRunning = 1 }

{ text = text $0 "\n" }

/\[       OK \].*ms\)$/ { passed++; text = ""; isRunning = 0 }
/\[  SKIPPED \].*ms\)$/ { text = ""; isRunning = 0 }
/\[  FAILED  \].*ms\)$/ { Failure(); text = ""; isRunning = 0 }
/^<end of output>$/ && isRunning { Failure() }
/^Test Failed\.$/ && !hasFailure { Failure() }

END { print passed + 0, failed + 0 }
