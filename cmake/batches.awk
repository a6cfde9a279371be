# Says which sources are compiled together: a line "batch file" for each. Those of a folder share a batch, eight at most,
# as long as no name that a file keeps for itself means something else in another. One that uses a whole namespace at its
# top level stands alone.
function place(   batch, name, fits) {
  if (alone) return
  for (batch = 0; ; batch++) {
    fits = size[folder, batch] < 8
    for (name in names) if ((folder, batch, name) in taken && taken[folder, batch, name] != names[name]) fits = 0
    if (fits) break
  }
  size[folder, batch]++
  for (name in names) taken[folder, batch, name] = names[name]
  print folder "/" batch, file
}
FNR == 1 {
  if (file) place()
  file = folder = FILENAME
  sub(/\/[^\/]*$/, "", folder)
  split("", names)
  alone = inside = 0
}
/^namespace [A-Z]/ { inside = 1 }
/^}/ { inside = 0 }
/^using (namespace|enum)/ && !inside { alone = 1 }
/^#define/ { names[$2] = file }
/^using [A-Za-z_0-9]+ =/ { names[$2] = $0 }
/^using [A-Za-z_0-9:]+;/ {
  name = $2
  gsub(/.*:|;/, "", name)
  names[name] = $0
}
/^[A-Za-z_}]/ && !/^(using|namespace|template|SCREEN)/ {
  line = $0
  sub(/\/\/.*/, "", line)
  gsub(/"[^"]*"/, "", line)
  gsub(/<[^()]*>/, "", line)
  if (line ~ /^[^={]*\(/) sub(/\(.*/, "(", line)  # a function: its parameters don't count
  while (match(line, /[A-Za-z_0-9:]+( final)? *[({=;:\[]/)) {
    name = substr(line, RSTART, RLENGTH - 1)
    line = substr(line, RSTART + RLENGTH)
    sub(/( final)? *$/, "", name)
    if (name !~ /:/) names[name] = file
  }
}
END { if (file) place() }
